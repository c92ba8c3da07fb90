#include "PhoneAccountBindViewController.h"

#include <kit/JsonText.h>
#include <kit/NotificationCenter.h>
#include <kit/RegularExpressions.h>
#include <session/FileUtil.h>

namespace {

constexpr int secondsBetweenCodes = 119;
const QString codeForBinding = QStringLiteral("4");

} // namespace

PhoneAccountBindViewController::PhoneAccountBindViewController(QObject *keeper, int flag)
    : AccountScreen({.viewFile = QStringLiteral("PhoneBindView.qml"),
                     .title = QStringLiteral("绑定手机"),
                     .offlineNoticeTime = 3'000},
                    keeper),
      m_flag(flag), m_phoneNo(addField(AccountField::Phone, "PhoneBindPhoneNoTextFiledPH")),
      m_autoCode(addField(AccountField::MessageCode, "PhoneBindAutoCodeTextFiledPH")),
      m_authCodeButton(new CodeButton(QStringLiteral("重新获取(%1)"), this))
{
}

void PhoneAccountBindViewController::authCodeBtnClicked()
{
    const QString phone = m_phoneNo->text();
    if (!RegularExpressionsUtil::validateMobile(phone))
        return say(QStringLiteral("手机格式不正确，请重新输入"));
    m_authCodeButton->countDown(secondsBetweenCodes);
    const JsonText account = JsonText().add(QStringLiteral("NewAccount"), phone);
    const JsonText body = JsonText()
                              .add(QStringLiteral("changeAccountDTO"), account)
                              .add(QStringLiteral("genAuthCodeType"), codeForBinding);
    const LoginLibraryCall call{QStringLiteral("NewAccountGenAuthCodeURL"), body.text()};
    call.send(this, [](const LoginLibraryReply &reply) {
        if (reply.hasBody()) say(reply.message());
    });
}

QString PhoneAccountBindViewController::fault() const
{
    if (m_phoneNo->text().isEmpty()) return QStringLiteral("请输入您要绑定的手机号");
    if (!RegularExpressionsUtil::validateMobile(m_phoneNo->text()))
        return QStringLiteral("您输入的手机号有误");
    if (!RegularExpressionsUtil::validateAutoCode(m_autoCode->text()))
        return QStringLiteral("验证码格式不正确，请重新输入");
    return {};
}

void PhoneAccountBindViewController::bindBtnClicked()
{
    if (saysFault({fault()}) || !isConnectionAvailable()) return;
    const JsonText body = JsonText()
                              .add(QStringLiteral("Account"), m_phoneNo->text())
                              .add(QStringLiteral("AuthCode"), m_autoCode->text())
                              .add(QStringLiteral("OldAccount"), FileUtil::getUserInfo("USERNAME"))
                              .add(QStringLiteral("UserId"), FileUtil::getUserInfo("LOGINUSERID"));
    const LoginLibraryCall call{
        .key = QStringLiteral("BindPhoneAccountURL"), .body = body.text(), .withCredential = true};
    askAndHoldSign(call, std::bind_front(&PhoneAccountBindViewController::answered, this));
}

void PhoneAccountBindViewController::answered(const QPointer<Hud> &sign, const LoginLibraryReply &reply)
{
    if (reply.isSuccess() && m_flag == ForModule)
        return conclude(sign, reply.message(), [this] { closeAsBound(); });
    if (sign) sign->hide();
    if (!reply.isSuccess()) return say(reply.message());
    closeAsBound();
    toast(QStringLiteral("绑定成功"));
}

void PhoneAccountBindViewController::closeAsBound()
{
    back();
    NotificationCenter::instance().post(QStringLiteral("BindPhoneSuccess"));
}

void PhoneAccountBindViewController::back()
{
    AccountScreen::back();
    m_phoneNo->clear();
    m_autoCode->clear();
}
