#include "ChangeTradePWDViewController.h"

#include <core/formats/Money.h>
#include <kit/text/JsonText.h>
#include <kit/text/RegularExpressions.h>
#include <session/FileUtil.h>

namespace {

using RegularExpressionsUtil::validatePassword;

// The desk accepts every password of this length, so the present one may have any signs.
constexpr int shortestPassword = 6;

QString placeholder(const char *key) { return FileUtil::getPlaceHolderTextByKey(QLatin1String(key)); }

TradePasswordForm::Manner underMyAccount(const QString &title, const QStringList &placeholders)
{
    return {.title = title,
            .color = FormScreen::faceColor(),
            .placeholders = placeholders,
            .alertTitle = u"温馨提示"_s,
            .alertButton = u"知道了"_s,
            .offlineNotice = u"网络连接异常，请检查网络"_s,
            .offlineTime = 2'500,
            .sign = {.text = u"请稍候....."_s, .waiting = true},
            .service = {.address = FileUtil::getURLAddressByKey(u"ChangePasswordURL"_s), .timeout = 15'000},
            .tells = TradePasswordForm::Tells::BySign,
            .success = title + u"成功"_s,
            .failure = title + u"失败"_s};
}

// What both forms ask of the new password, in their own words.
QList<PasswordRule> newPasswordRules(const QString &whenEmpty, const QString &whenInvalid)
{
    return {{[](const TypedPasswords &typed) { return !typed.chosen.isEmpty(); }, whenEmpty},
            {[](const TypedPasswords &typed) { return validatePassword(typed.chosen); }, whenInvalid},
            {[](const TypedPasswords &typed) { return typed.repeated == typed.chosen; },
             u"两次输入的新密码不一致，请重新输入"_s}};
}

TradePasswordForm::Manner changing()
{
    TradePasswordForm::Manner manner =
        underMyAccount(u"修改交易密码"_s,
                       {placeholder("ChangeTradePWDCurrentPWDPH"), placeholder("ChangeTradePWDSetUPPWDPH"),
                        placeholder("ChangeTradePWDConfirmPWDPH")});
    manner.rules = {
        {[](const TypedPasswords &typed) { return !typed.current.isEmpty(); }, u"当前交易密码不能为空"_s},
        {[](const TypedPasswords &typed) { return typed.current.size() >= shortestPassword; },
         u"当前交易密码不正确"_s}};
    manner.rules +=
        newPasswordRules(u"新交易密码不能为空"_s, u"新交易密码必须为6-16位数字或字母，并区分大小写"_s);
    manner.body = [](const TypedPasswords &typed) {
        return TradePasswordForm::changeBody(typed.current, typed.chosen);
    };
    return manner;
}

TradePasswordForm::Manner setting()
{
    TradePasswordForm::Manner manner = underMyAccount(
        u"设置交易密码"_s, {placeholder("SetTradePWDSetUPPWDPH"), placeholder("SetTradePWDConfirmPWDPH")});
    manner.rules = newPasswordRules(u"交易密码不能为空"_s, u"密码必须为6-16位数字或字母，并区分大小写"_s);
    manner.body = [](const TypedPasswords &typed) {
        return JsonText::filled(uR"({"oldPwd":"","newPwd":"%@"})"_s, {Money::md5HexDigest(typed.chosen)});
    };
    return manner;
}

} // namespace

ChangeTradePWDViewController::ChangeTradePWDViewController() : TradePasswordForm(changing()) {}

ZVLRSetTradePWDViewController::ZVLRSetTradePWDViewController() : TradePasswordForm(setting()) {}
