#include "EmailRequestScreens.h"

#include <account/forms/AccountRules.h>
#include <account/forms/ViewAnimationUtil.h>
#include <kit/text/JsonText.h>
#include <session/FileUtil.h>

EmailRequestScreen::EmailRequestScreen(const Manner &manner, QObject *keeper)
    : AccountScreen({.viewFile = u"EmailRequestView.qml"_s,
                     .title = manner.title,
                     .offlineNoticeTime = manner.offlineNoticeTime},
                    keeper),
      m_manner(manner), m_emailAddress(addField(FormField::Email, manner.placeholderKey))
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
        if (succeeded(reply)) enableSend(false);
        say(newsOf(reply, m_manner.failure, m_manner.success));
    });
}

void EmailRequestScreen::back()
{
    AccountScreen::back();
    m_emailAddress->clear();
}

EmailFindPasswordViewController::EmailFindPasswordViewController(QObject *keeper)
    : EmailRequestScreen({.title = u"邮箱找回密码"_s,
                          .explanation = u"我们会向这个邮箱发送一封邮件，请按照邮件中的说明重设密码。"_s,
                          .placeholderKey = "EmailFindPWDemailAddressTextFiledPH",
                          .offlineNoticeTime = 3'000,
                          .failure = u"密码重设失败"_s,
                          .success = u"请到您的邮箱进行密码重设"_s},
                         keeper)
{
}

LoginLibraryCall EmailFindPasswordViewController::callFor(const QString &email) const
{
    return {u"EMAILFINDPASSWORDRUL"_s, JsonText().add(u"Account"_s, email).text()};
}

EmailAccountBindViewController::EmailAccountBindViewController(QObject *keeper)
    : EmailRequestScreen({.title = u"绑定邮箱"_s,
                          .explanation = u"我们会向这个邮箱发送一封邮件，请打开邮件中的链接完成绑定。"_s,
                          .placeholderKey = "EmailBindemailAddressTextFiledPH",
                          .offlineNoticeTime = 2'500,
                          .failure = u"绑定失败"_s},
                         keeper)
{
}

LoginLibraryCall EmailAccountBindViewController::callFor(const QString &email) const
{
    const JsonText body = JsonText()
                              .add(u"Account"_s, email)
                              .add(u"OldAccount"_s, FileUtil::getUserInfo("USERNAME"))
                              .add(u"UserId"_s, FileUtil::getUserInfo("LOGINUSERID"));
    return {.key = u"BindEmailAccountURL"_s, .body = body.text(), .withCredential = true};
}
