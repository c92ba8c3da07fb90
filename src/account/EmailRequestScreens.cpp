#include "EmailRequestScreens.h"

#include "AccountRules.h"

#include <kit/JsonText.h>
#include <session/FileUtil.h>

EmailRequestScreen::EmailRequestScreen(const QString &title, QObject *keeper, const Manner &manner)
    : AccountScreen(QStringLiteral("EmailRequestView.qml"), title, keeper), m_manner(manner),
      m_emailAddress(
          new AccountField({.name = QStringLiteral("email"),
                            .glyph = QStringLiteral("mail_outline"),
                            .placeholder = FileUtil::getPlaceHolderTextByKey(manner.placeholderKey)},
                           this))
{
}

void EmailRequestScreen::enableSend(bool enabled)
{
    if (std::exchange(m_sendEnabled, enabled) != enabled) Q_EMIT sendEnabledChanged();
}

void EmailRequestScreen::sendBtnClicked()
{
    const QString email = m_emailAddress->text(), fault = AccountRules::emailFault(email);
    if (!fault.isNull()) return say(fault);
    if (!isConnectionAvailable(QStringLiteral("user"), m_manner.noticeTime)) return;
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
          QStringLiteral("邮箱找回密码"), keeper,
          {.placeholderKey = QStringLiteral("EmailFindPWDemailAddressTextFiledPH"),
           .explanation = QStringLiteral("我们会向这个邮箱发送一封邮件，请按照邮件中的说明重设密码。"),
           .noticeTime = 3'000,
           .success = QStringLiteral("请到您的邮箱进行密码重设")})
{
}

LoginLibraryCall EmailFindPasswordViewController::callFor(const QString &email) const
{
    return {QStringLiteral("EMAILFINDPASSWORDRUL"), JsonText().add(QStringLiteral("Account"), email).text()};
}

EmailAccountBindViewController::EmailAccountBindViewController(QObject *keeper)
    : EmailRequestScreen(
          QStringLiteral("绑定邮箱"), keeper,
          {.placeholderKey = QStringLiteral("EmailBindemailAddressTextFiledPH"),
           .explanation = QStringLiteral("我们会向这个邮箱发送一封邮件，请打开邮件中的链接完成绑定。"),
           .noticeTime = 2'500})
{
}

LoginLibraryCall EmailAccountBindViewController::callFor(const QString &email) const
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    const QString body =
        JsonText()
            .add(QStringLiteral("Account"), email)
            .add(QStringLiteral("OldAccount"), record.value(QStringLiteral("USERNAME")).toString())
            .add(QStringLiteral("UserId"), record.value(QStringLiteral("LOGINUSERID")).toString())
            .text();
    return {.key = QStringLiteral("BindEmailAccountURL"), .body = body, .withCredential = true};
}

void EmailAccountBindViewController::back()
{
    EmailRequestScreen::back();
    enableSend(true);
}
