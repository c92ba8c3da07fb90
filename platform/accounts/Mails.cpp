#include "platform/accounts/Mails.h"

#include "platform/accounts/Accounts.h"
#include "platform/accounts/Codes.h"

namespace platform {

namespace {

const char newPassword[] =
    R"(<form method="post" action="/new-password"><input type="hidden" name="token" value="%1">
<input type="password" name="password" minlength="6" required placeholder="新密码">
<button class="button main">重设密码</button></form>)";

Reply message(const QString &text) { return plainPage("澜湾账号", "<p>" + text.toHtmlEscaped() + "</p>"); }

void confirm(World &world, const QJsonObject &mail)
{
    const QString userId = mail["UserId"].toString();
    if (mail["Purpose"] == "register")
        world.the<Accounts>().change(userId, "Pending", false);
    else
        world.the<Accounts>().change(userId, "Email", mail["Address"]);
}

Reply opened(const Call &call)
{
    const QString token = call.text("token");
    const QJsonObject mail = call.world.store.object("mails", token);
    if (mail.isEmpty()) return message("链接已失效");
    if (mail["Purpose"] == "reset")
        return plainPage("重设密码", QString::fromUtf8(newPassword).arg(token.toHtmlEscaped()));
    call.world.store.remove("mails", token);
    if (mail["Purpose"] == "bind" && !call.the<Accounts>().userOf(mail["Address"].toString()).isEmpty())
        return message("该邮箱已被使用");
    confirm(call.world, mail);
    return message(mail["Purpose"] == "register" ? "注册成功，请回到应用登录" : "邮箱绑定成功");
}

Reply passwordChosen(const Call &call)
{
    const QJsonObject mail = call.world.store.object("mails", call.text("token"));
    if (mail["Purpose"] != "reset") return message("链接已失效");
    if (call.text("password").size() < 6) return message("密码至少六位");
    call.world.store.remove("mails", call.text("token"));
    call.the<Accounts>().setPassword(mail["UserId"].toString(), call.text("password"));
    return message("密码重设成功，请回到应用登录");
}

const Registration mailPages("accounts", [](Theme &theme) {
    theme.onOpen("confirm", opened);
    theme.onOpen("new-password", passwordChosen);
});

} // namespace

void sendMail(World &world, const Mail &mail)
{
    const QString token = newId();
    world.store.put(
        "mails", token,
        QJsonObject{{"Purpose", mail.purpose}, {"UserId", mail.userId}, {"Address", mail.address}});
    world.the<SentCodes>().tell("mail " + mail.address + ' ' +
                                world.address("login", "/confirm?token=" + token));
}

} // namespace platform
