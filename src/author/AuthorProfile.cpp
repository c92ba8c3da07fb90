/*
 * Brings the differing replies of two services into one profile. Both ways collect the personal
 * facts in the same struct, and linesOf() turns them into labelled lines, so labels and order are
 * the same whichever service answered. A fact left empty on the way is how a line is kept out.
 */
#include "AuthorProfile.h"

#include <core/formats/DotNetDateFormat.h>
#include <core/records/people/User.h>
#include <kit/text/Values.h>

namespace {

struct PersonalFacts
{
    QString email, qq, birthday, gender, phone;
};

QStringList linesOf(const PersonalFacts &facts)
{
    const std::pair<QStringView, QString> named[] = {{u"邮箱", facts.email},
                                                     {u"QQ", facts.qq},
                                                     {u"生日", facts.birthday},
                                                     {u"性别", facts.gender},
                                                     {u"电话", facts.phone}};
    QStringList lines;
    // A value of nothing but spaces gives no line; any other is shown untrimmed, so trimming is
    // left to the callers.
    for (const auto &[name, value] : named)
        if (!value.trimmed().isEmpty()) lines << u"%1: %2"_s.arg(name, value);
    return lines;
}

QString genderOf(const QJsonValue &sex)
{
    const QStringList words{u""_s, u"女"_s, u"男"_s};
    // The number is the position in the list: 1 and 2 give a word, 0 gives an empty one and
    // therefore no line. Any number outside the list falls back to the text that was sent.
    return words.value(Values::int32(sex), Values::text(sex));
}

} // namespace

AuthorProfile AuthorProfile::fromUserService(const QJsonValue &reply)
{
    const User user = User::from(reply);
    // A hidden value becomes a null string, which linesOf() leaves out together with its label.
    const auto shown = [](bool visible, const QString &value) { return visible ? value : QString(); };
    const PersonalFacts facts{
        .email = shown(user.emailVisibility, user.email),
        .qq = user.uQQ,
        .birthday = shown(user.birthdayVisibility, DotNetDateFormat::dataInAuthor(user.birthday.trimmed())),
        .gender = shown(user.sexVisibility, user.gender),
        .phone = shown(user.telVisibility, user.tel)};
    return {user.userName, user.headIcon, linesOf(facts), user.uTag};
}

AuthorProfile AuthorProfile::fromUserQuery(const QJsonValue &reply)
{
    const auto text = [&](QStringView key) { return Values::text(reply[key]).trimmed(); };
    const PersonalFacts facts{text(u"Email"), text(u"QQ"), text(u"Birthday"), genderOf(reply[u"Sex"]),
                              text(u"PhoneNumber")};
    // The tags keep their empty default, so a header made from this profile has no badges.
    return {text(u"UserName"), text(u"Photo"), linesOf(facts)};
}
