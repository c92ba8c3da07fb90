#include "EmailRequestScreens.h"

#include "AccountRules.h"
#include "ViewAnimationUtil.h"

#include <kit/JsonText.h>
#include <session/FileUtil.h>

EmailRequestScreen::EmailRequestScreen(const Manner &manner, QObject *keeper)
    : AccountScreen({.viewFile = QStringLiteral("EmailRequestView.qml"),
                     .title = manner.title,
                     .offlineNoticeTime = manner.offlineNoticeTime},
                    keeper),
      m_manner(manner), m_emailAddress(addField(AccountField::Email, manner.placeholderKey))
{
}

void EmailRequestScreen::openOver(ViewController *opener)
{
    enableSend(true);
    ViewAnimationUtil::superViewAddSubview(opener, this);
}

void EmailRequestScreen::enableSend(bool enabled)
{
    if (std::exchange(m_sendEnabled, enabled) != enabled) Q_EMIT sendEnabledChanged();
}

void EmailRequestScreen::sendBtnClicked()
{
    const QString email = m_emailAddress->text();
    if (saysFault({AccountRules::emailFault(email)}) || !isConnectionAvailable()) return;
    ask(callFor(email), [this](const LoginLibraryReply &reply) {
        const bool succeeded = reply.isSuccess();
        if (succeeded) enableSend(false);
        say(succeeded && !m_manner.success.isNull() ? m_manner.success : reply.message());
    });
}

void EmailRequestScreen::back()
{
    AccountScreen::back();
    m_emailAddress->clear();
}

EmailFindPasswordViewController::EmailFindPasswordViewController(QObject *keeper)
    : EmailRequestScreen(
          {.title = QStringLiteral("邮箱找回密码"),
           .explanation = QStringLiteral("我们会向这个邮箱发送一封邮件，请按照邮件中的说明重设密码。"),
           .placeholderKey = "EmailFindPWDemailAddressTextFiledPH",
           .offlineNoticeTime = 3'000,
           .success = QStringLiteral("请到您的邮箱进行密码重设")},
          keeper)
{
}

LoginLibraryCall EmailFindPasswordViewController::callFor(const QString &email) const
{
    return {QStringLiteral("EMAILFINDPASSWORDRUL"), JsonText().add(QStringLiteral("Account"), email).text()};
}

EmailAccountBindViewController::EmailAccountBindViewController(QObject *keeper)
    : EmailRequestScreen(
          {.title = QStringLiteral("绑定邮箱"),
           .explanation = QStringLiteral("我们会向这个邮箱发送一封邮件，请打开邮件中的链接完成绑定。"),
           .placeholderKey = "EmailBindemailAddressTextFiledPH",
           .offlineNoticeTime = 2'500},
          keeper)
{
}

LoginLibraryCall EmailAccountBindViewController::callFor(const QString &email) const
{
    const JsonText body = JsonText()
                              .add(QStringLiteral("Account"), email)
                              .add(QStringLiteral("OldAccount"), FileUtil::getUserInfo("USERNAME"))
                              .add(QStringLiteral("UserId"), FileUtil::getUserInfo("LOGINUSERID"));
    return {.key = QStringLiteral("BindEmailAccountURL"), .body = body.text(), .withCredential = true};
}
