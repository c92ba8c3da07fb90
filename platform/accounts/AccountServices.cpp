#include "platform/accounts/Codes.h"
#include "platform/accounts/Mails.h"
#include "platform/accounts/People.h"
#include "platform/painters/Pictures.h"

namespace platform {

namespace {

constexpr int pictureDigits = 4, messageDigits = 6;
// What a code by message is good for, as the app names it.
const QString forRegistration = "0", forReset = "1", forBinding = "4";

// The context is one flat object: clients cut it out of the text at its first closing brace.
QJsonObject loggedIn(const Call &call, const QString &userId, bool isAnonymous)
{
    const QJsonObject context{{"LoginUserID", userId},
                              {"SessionID", call.the<Accounts>().openSession(userId)},
                              {"IsAnonymous", isAnonymous}};
    return done({{"ContextDTO", context}});
}

bool opens(const Accounts &accounts, const QString &userId, const QString &name, const QString &password)
{
    return accounts.isPassword(userId, password) ||
           accounts.isPassword(userId, password, Accounts::passwordMemberOf(name));
}

Reply login(const Call &call)
{
    const QString name = call.text("Account").trimmed(), userId = call.the<Accounts>().userOf(name);
    const QJsonObject account = call.the<Accounts>().account(userId);
    if (account.isEmpty()) return refused("账号不存在");
    if (!opens(call.the<Accounts>(), userId, name, call.text("Password"))) return refused("账号或密码错误");
    if (account["Pending"].toBool()) return refused("请先到您的邮箱完成注册验证");
    return loggedIn(call, userId, account["Device"].isString());
}

// A device that registers again is the same user again.
Reply registerDevice(const Call &call)
{
    const QString device = call.text("Account"), userId = idOf("device " + device);
    if (device.isEmpty()) return refused("账号不能为空");
    if (call.the<Accounts>().account(userId).isEmpty())
        call.the<Accounts>().create({{"UserId", userId}, {"Device", device}, {"Name", device}},
                                    call.text("Password"));
    else if (!call.the<Accounts>().isPassword(userId, call.text("Password")))
        return refused("账号或密码错误");
    return loggedIn(call, userId, true);
}

// The picture belongs to a cookie, and the cookie comes back with the request for the message.
Reply pictureCode(const Call &call)
{
    const QString cookie = newId();
    const QString code = call.the<Codes>().give("picture " + cookie, pictureDigits);
    call.the<SentCodes>().tell("picture " + code);
    Reply picture(200, Pictures::encoded(Pictures::code(code), "png"), "image/png");
    picture.headers = {{"Set-Cookie", "picturecode=" + cookie.toLatin1() + "; Path=/; HttpOnly"},
                       {"Cache-Control", "no-store"}};
    return picture;
}

QString pictureCookie(const Request &request)
{
    return QString::fromLatin1(request.header("Cookie"))
        .section("picturecode=", 1)
        .section(';', 0, 0)
        .trimmed();
}

QJsonObject withStatus(QJsonObject reply)
{
    reply["StatusCode"] = reply["IsSuccess"].toBool() ? "200" : "400";
    return reply;
}

QJsonObject sendCode(const Call &call, const QString &purpose)
{
    const QString phone = call.text("NewAccount").remove(' ');
    const bool isKnown = !call.the<Accounts>().userOf(phone).isEmpty();
    if (phone.isEmpty()) return refused("请输入手机号");
    if (purpose == forReset ? !isKnown : isKnown)
        return refused(isKnown ? "该手机号已被注册" : "该手机号尚未注册");
    call.the<SentCodes>().tell("sms " + phone + ' ' +
                               call.the<Codes>().give(purpose + ' ' + phone, messageDigits));
    return done({{"Message", "验证码已发送，请注意查收"}});
}

// After a refusal the app goes on showing the picture: it stays good until a message has gone out.
Reply sendCodeWithPicture(const Call &call)
{
    const QString picture = "picture " + pictureCookie(call.request);
    if (!call.the<Codes>().isRight(picture, call.text("PicAuthCode")))
        return withStatus(refused("图形验证码错误，看不清可以点击图片换一张"));
    const QJsonObject reply = sendCode(call, call.text("GenAuthCodeType"));
    if (reply["IsSuccess"].toBool()) call.the<Codes>().useUp(picture);
    return withStatus(reply);
}

Reply registerPhone(const Call &call)
{
    const QString phone = call.text("Name").remove(' ');
    if (!call.the<Accounts>().userOf(phone).isEmpty()) return refused("该手机号已被注册");
    if (call.text("Password").isEmpty()) return refused("密码不能为空");
    if (!call.the<Codes>().take(forRegistration + ' ' + phone, call.text("authCode")))
        return refused("验证码错误或已过期");
    const QString userId = call.the<Accounts>().create({{"Phone", phone}}, call.text("Password"));
    call.world.store.put("profiles", userId, QJsonObject{{"phone", phone}});
    return done({{"Message", "注册成功"}});
}

Reply resetPassword(const Call &call)
{
    const QString phone = call.text("account").remove(' '), userId = call.the<Accounts>().userOf(phone);
    if (userId.isEmpty()) return refused("该手机号尚未注册");
    if (call.text("pwd").isEmpty()) return refused("密码不能为空");
    if (!call.the<Codes>().take(forReset + ' ' + phone, call.text("authCode")))
        return refused("验证码错误或已过期");
    call.the<Accounts>().setPassword(userId, call.text("pwd"));
    return done({{"Message", "密码重置成功"}});
}

// The account exists at once, but nobody logs in with it before the address is confirmed.
Reply registerEmail(const Call &call)
{
    const QString email = call.text("Account").trimmed();
    if (!email.contains('@') || call.text("Password").isEmpty()) return refused("邮箱或密码不正确");
    if (!call.the<Accounts>().userOf(email).isEmpty()) return refused("该邮箱已被注册");
    const QString userId =
        call.the<Accounts>().create({{"Email", email}, {"Pending", true}}, call.text("Password"));
    sendMail(call.world, {"register", userId, email});
    return done({{"Message", "请到您的邮箱进行注册验证"}});
}

Reply findPassword(const Call &call)
{
    const QString email = call.text("Account").trimmed(), userId = call.the<Accounts>().userOf(email);
    if (userId.isEmpty() || !email.contains('@')) return refused("该邮箱尚未注册");
    sendMail(call.world, {"reset", userId, email});
    return done({{"Message", "请到您的邮箱进行密码重设"}});
}

Reply changePassword(const Call &call)
{
    if (!call.the<Accounts>().isOfficial(call.userId)) return refused("请先登录");
    if (!call.the<Accounts>().isPassword(call.userId, call.text("oldPwd"))) return refused("原密码错误");
    if (call.text("newPwd").isEmpty()) return refused("密码不能为空");
    call.the<Accounts>().setPassword(call.userId, call.text("newPwd"));
    return done({{"Message", "密码修改成功"}});
}

const Registration accountServices("accounts", [](Theme &theme) {
    theme.onOpen("login", login);
    theme.onOpen("anonymous-register", registerDevice);
    theme.onOpen("picture-code", pictureCode);
    theme.onOpen("picture-code-reset", pictureCode);
    theme.onOpen("code-with-picture", sendCodeWithPicture);
    theme.onOpen("code-for-binding", [](const Call &call) { return withStatus(sendCode(call, forBinding)); });
    theme.onOpen("register-phone", registerPhone);
    theme.onOpen("reset-password", resetPassword);
    theme.onOpen("register-email", registerEmail);
    theme.onOpen("find-password-email", findPassword);
    theme.on("change-password", changePassword);
});

} // namespace

} // namespace platform
