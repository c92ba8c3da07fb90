#include "platform/accounts/Accounts.h"
#include "platform/accounts/Codes.h"
#include "platform/accounts/Mails.h"
#include "platform/accounts/SecurityQuestions.h"

namespace platform {

namespace {

// Phone numbers count as type 0, addresses as type 1; a plain login name is no binding.
Reply accounts(const Call &call)
{
    const QJsonObject account = call.the<Accounts>().account(call.userId);
    QJsonArray bound;
    if (!account["Phone"].toString().isEmpty())
        bound << QJsonObject{{"AccountType", 0}, {"Account", account["Phone"]}};
    if (!account["Email"].toString().isEmpty())
        bound << QJsonObject{{"AccountType", 1}, {"Account", account["Email"]}};
    return bound;
}

Reply hasPhoneOrEmail(const Call &call)
{
    const QJsonObject account = call.the<Accounts>().account(call.user());
    const bool isBound = !account["Phone"].toString().isEmpty() || !account["Email"].toString().isEmpty();
    return Reply::plain(isBound ? "true" : "false");
}

// The pay desk wants a phone, and nobody learns about the phones of others.
Reply hasPhone(const Call &call)
{
    const bool isOwn = call.user() == call.userId;
    return Reply::plain(
        isOwn && !call.the<Accounts>().account(call.userId)["Phone"].toString().isEmpty() ? "true" : "false");
}

Reply bindPhone(const Call &call)
{
    const QString phone = call.text("Account").remove(' ');
    if (!call.the<Accounts>().isOfficial(call.userId)) return refused("请先登录");
    if (!call.the<Accounts>().userOf(phone).isEmpty()) return refused("该手机号已被绑定");
    if (!call.the<Codes>().take("4 " + phone, call.text("AuthCode"))) return refused("验证码错误或已过期");
    call.the<Accounts>().change(call.userId, "Phone", phone);
    return done({{"Message", "绑定成功"}});
}

Reply bindEmail(const Call &call)
{
    const QString email = call.text("Account").trimmed();
    if (!call.the<Accounts>().isOfficial(call.userId)) return refused("请先登录");
    if (!email.contains('@')) return refused("邮箱格式有误");
    if (!call.the<Accounts>().userOf(email).isEmpty()) return refused("该邮箱已被绑定");
    sendMail(call.world, {"bind", call.userId, email});
    return done({{"Message", "请到您的邮箱完成绑定"}});
}

Reply unbind(const Call &call)
{
    return call.the<Accounts>().unbind(call.userId, call.text("bindKey")) ? done() : refused("没有这个绑定");
}

// 0: the session's user has it, 1: has it not. Nobody learns that about others.
Reply tells(const Call &call, bool hasIt)
{
    const bool isOwn = call.user("ownerId") == call.userId;
    if (!isOwn) return QJsonObject{{"Code", 2}, {"Message", "只能查询自己的账号"}};
    return QJsonObject{{"Code", hasIt ? 0 : 1}, {"Message", ""}};
}

Reply hasTradePassword(const Call &call)
{
    return tells(call, call.the<Accounts>().account(call.userId).contains("TradePassword"));
}

Reply hasQuestions(const Call &call)
{
    return tells(call, !call.the<SecurityQuestions>().of(call.userId).isEmpty());
}

// Setting the first trade password needs a session, changing one also the old password.
Reply changeTradePassword(const Call &call)
{
    const auto no = [](const QString &why) { return QJsonObject{{"Code", 1}, {"Message", why}}; };
    if (!call.the<Accounts>().isOfficial(call.userId)) return no("请先登录");
    const bool isSet = call.the<Accounts>().account(call.userId).contains("TradePassword");
    if (isSet && !call.the<Accounts>().isPassword(call.userId, call.text("oldPwd"), "TradePassword"))
        return no("原交易密码错误");
    if (call.text("newPwd").isEmpty()) return no("密码不能为空");
    call.the<Accounts>().setPassword(call.userId, call.text("newPwd"), "TradePassword");
    return QJsonObject{{"Code", 0}, {"Message", isSet ? "修改交易密码成功" : "设置交易密码成功"}};
}

const Registration bindingServices("accounts", [](Theme &theme) {
    theme.on("accounts", accounts);
    theme.on("IsBindPhoneOrEmailNew", hasPhoneOrEmail);
    theme.on("IsBindPhone", hasPhone);
    theme.on("bind-phone", bindPhone);
    theme.on("bind-email", bindEmail);
    theme.on("GetThirdBind", [](const Call &call) { return call.the<Accounts>().bindings(call.userId); });
    theme.on("ThirdUnBind", unbind);
    theme.on("has-trade-password", hasTradePassword);
    theme.on("change-trade-password", changeTradePassword);
    theme.on("HasPasswordQuestions", hasQuestions);
});

} // namespace

} // namespace platform
