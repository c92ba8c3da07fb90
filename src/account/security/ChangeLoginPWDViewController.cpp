#include "ChangeLoginPWDViewController.h"

#include <kit/text/JsonText.h>
#include <kit/text/RegularExpressions.h>
#include <session/FileUtil.h>

ChangeLoginPWDViewController::ChangeLoginPWDViewController(QObject *keeper)
    : AccountScreen({.viewFile = u"ChangePasswordView.qml"_s, .title = u"修改登录密码"_s}, keeper),
      m_currentPWD(addField(FormField::Password, "ChangeLoginPWDCurrentPWDPH")),
      m_setUp(addField(FormField::Password, "ChangeLoginPWDSetUPPWDPH")),
      m_confirmNewPWD(addField(FormField::Password, "ChangeLoginPWDConfirmPWDPH"))
{
}

QString ChangeLoginPWDViewController::fault() const
{
    if (m_currentPWD->text().isEmpty()) return u"请先输入当前密码"_s;
    if (m_currentPWD->text() != FileUtil::getUserInfo("PASSWORD")) return u"当前密码不正确，请重新输入"_s;
    if (!RegularExpressionsUtil::validatePassword(m_setUp->text()))
        return u"新密码必须为6-16位数字或字母，并区分大小写"_s;
    if (m_confirmNewPWD->text() != m_setUp->text()) return u"两次输入的新密码不一致，请重新输入"_s;
    return {};
}

void ChangeLoginPWDViewController::confirmBtnClicked()
{
    if (saysFault({fault()}) || !isConnectionAvailable()) return;
    const QString password = m_setUp->text();
    const QString body =
        JsonText::filled(uR"({"account":"%@", "newPwd":"%@", "oldPwd":"%@", "userId":"%@"})"_s,
                         {FileUtil::getUserInfo("USERNAME"), password, FileUtil::getUserInfo("PASSWORD"),
                          FileUtil::getUserInfo("LOGINUSERID")});
    ask({.key = u"ChangePwdURL"_s, .body = body, .withCredential = true},
        [this, password](const LoginLibraryReply &reply) {
            if (succeeded(reply)) FileUtil::changeUserInfo({{u"PASSWORD"_s, password}});
            say(newsOf(reply, u"密码修改失败"_s));
            back();
        });
}

void ChangeLoginPWDViewController::back()
{
    AccountScreen::back();
    for (FormField *field : {m_currentPWD, m_setUp, m_confirmNewPWD}) field->clear();
}
