#include "platform/accounts/People.h"

#include <QTimeZone>

namespace platform {

namespace {

const char *const genders[] = {"", "女", "男"};

QString fact(const Person &person, const char *name) { return person.facts[QLatin1String(name)].toString(); }

// A profile has no "IsSuccess": it is the record itself.
Reply profile(const Call &call)
{
    const Person person = personOf(call.world, call.user());
    return QJsonObject{{"UserId", person.id},
                       {"UserName", person.name()},
                       {"Photo", photoOf(call.world, person)},
                       {"Sex", person.facts["sex"].toInt()},
                       {"Personalized", fact(person, "signature")},
                       {"PhoneNumber", fact(person, "phone")},
                       {"Email", fact(person, "email")},
                       {"QQ", fact(person, "qq")},
                       {"Birthday", fact(person, "birthday")},
                       {"LiveCity", fact(person, "city")},
                       {"Hometown", fact(person, "city")},
                       {"HometownCode", ""},
                       {"MissHome", ""},
                       {"MissHomeList", QJsonArray()},
                       {"Error", ""}};
}

// What others may see; a date of birth travels as a service date.
Reply publicProfile(const Call &call)
{
    const Person person = personOf(call.world, call.user());
    QDateTime birthday = QDateTime::fromString(fact(person, "birthday"), Qt::ISODate);
    birthday.setTimeZone(QTimeZone("Asia/Shanghai")); // a day of the platform's, whichever machine it runs on
    return QJsonObject{{"Name", person.name()},
                       {"HeadIcon", photoOf(call.world, person)},
                       {"Email", fact(person, "email")},
                       {"QQ", fact(person, "qq")},
                       {"Tag", fact(person, "tag")},
                       {"Tel", fact(person, "phone")},
                       {"Birthday", birthday.isValid() ? dateText(birthday) : QString()},
                       {"Gender", genders[qBound(0, person.facts["sex"].toInt(), 2)]},
                       {"Account", person.name()},
                       {"SexVisibility", true},
                       {"EmailVisibility", true},
                       {"BirthdayVisibility", true},
                       {"TelVisibility", person.facts["showsPhone"].toBool()}};
}

void change(const Call &call, const char *name, const QJsonValue &value)
{
    QJsonObject profile = call.world.store.object("profiles", call.userId);
    profile[QLatin1String(name)] = value;
    call.world.store.put("profiles", call.userId, profile);
}

// Keeps the picture as it came; its address is new each time, so that nobody shows an old one.
QString keepPhoto(const Call &call, const QString &photo)
{
    const QString name = newId();
    call.world.store.put("photos", name, photo);
    change(call, "photo", "/photo/" + name + ".jpg");
    return call.world.address("file", "/photo/" + name + ".jpg");
}

Reply editProfile(const Call &call)
{
    if (call.userId.isEmpty()) return refused("请先登录");
    if (call.has("UserName")) change(call, "name", call.text("UserName"));
    if (call.has("Sex")) change(call, "sex", int(call.number("Sex")));
    if (call.has("Personalized")) change(call, "signature", call.text("Personalized"));
    if (!call.text("Photo").isEmpty()) keepPhoto(call, call.text("Photo"));
    return Reply::plain("true");
}

Reply setPhoto(const Call &call)
{
    if (call.userId.isEmpty() || call.text("userPhoto").isEmpty()) return refused("头像上传失败");
    return Reply::text(keepPhoto(call, call.text("userPhoto")));
}

Reply photo(const Call &call)
{
    const QString name = call.request.path.section('/', -1).section('.', 0, 0);
    return {200, QByteArray::fromBase64(call.world.store.value("photos", name).toString().toLatin1()),
            "image/jpeg"};
}

const Registration profileServices("accounts", [](Theme &theme) {
    theme.on("QueryAppUserInfo", profile);
    theme.on("QueryUserById", profile);
    theme.on("GetUserInfoNewDTO", publicProfile);
    theme.on("UpDateUserInfo", editProfile);
    theme.on("SetUserPhotoBase64", setPhoto);
    theme.onOpen("photo/*", photo);
});

} // namespace

} // namespace platform
