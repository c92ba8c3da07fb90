#include "GPSetPassWordViewController.h"

#include <core/formats/Money.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/NotificationCenter.h>
#include <kit/text/JsonText.h>

namespace {

// Any signs will do here: only the length counts.
bool hasRightLength(const TypedPasswords &typed)
{
    constexpr int shortest = 6, longest = 16;
    return typed.chosen.size() >= shortest && typed.chosen.size() <= longest;
}

TradePasswordForm::Manner firstPassword(const ServiceLibrary &library, const QString &userId,
                                        const QColor &color, const QColor &buttonColor = {})
{
    return {.title = u"设置密码"_s,
            .color = color,
            .buttonColor = buttonColor,
            .placeholders = {u"  输入密码"_s, u"  确认密码"_s},
            .rules = {{[](const TypedPasswords &typed) { return typed.chosen == typed.repeated; },
                       u"两次密码不同，请重新输入"_s, PasswordRule::Repetition},
                      {hasRightLength, u"密码为6~16位字母和数字的组合区别大小写"_s, PasswordRule::Both}},
            .alertTitle = u""_s,
            .alertButton = u"确定"_s,
            .offlineNotice = u"没有网络"_s,
            .offlineTime = 3'000,
            .sign = {.text = u"请稍候，添加中....."_s, .waiting = true, .dimmed = true},
            .service = {.address = library.getURLAddressByKey(u"ChangePasswordURL"_s),
                        .accepts = LibraryCall::Accepts::AnyStatus},
            .body =
                [userId](const TypedPasswords &typed) {
                    return JsonText::filled(uR"({"newPwd":"%@","userId":"%@",})"_s,
                                            {Money::md5HexDigest(typed.chosen), userId});
                },
            .tells = TradePasswordForm::Tells::ByAlert,
            .success = u"恭喜，密码设置成功"_s,
            .failure = u"设置交易密码失败"_s};
}

} // namespace

GPSetPassWordViewController::GPSetPassWordViewController(const QString &userId, const QColor &color,
                                                         std::function<void()> goOn)
    : TradePasswordForm(firstPassword(ServiceLibraries::payment, userId, color)), m_goOn(std::move(goOn))
{
}

SetPasswordController::SetPasswordController(const QColor &color, const QColor &buttonColor)
    : TradePasswordForm(firstPassword(ServiceLibraries::coins, UserControl::userId(), color, buttonColor))
{
}

void SetPasswordController::backBtnClicked()
{
    NotificationCenter::instance().post(Notifications::earnGoldFinish);
    leave();
}
