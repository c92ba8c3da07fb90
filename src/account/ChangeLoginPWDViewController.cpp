#include "ChangeLoginPWDViewController.h"

#include <kit/JsonText.h>
#include <kit/RegularExpressions.h>
#include <session/FileUtil.h>

ChangeLoginPWDViewController::ChangeLoginPWDViewController(QObject *keeper)
    : AccountScreen(
          {.viewFile = QStringLiteral("ChangePasswordView.qml"), .title = QStringLiteral("修改登录密码")},
          keeper),
      m_currentPWD(addField(AccountField::Password, "ChangeLoginPWDCurrentPWDPH")),
      m_setUp(addField(AccountField::Password, "ChangeLoginPWDSetUPPWDPH")),
      m_confirmNewPWD(addField(AccountField::Password, "ChangeLoginPWDConfirmPWDPH"))
{
}

QString ChangeLoginPWDViewController::fault() const
{
    if (m_currentPWD->text().isEmpty()) return QStringLiteral("请先输入当前密码");
    if (m_currentPWD->text() != FileUtil::getUserInfo("PASSWORD"))
        return QStringLiteral("当前密码不正确，请重新输入");
    if (!RegularExpressionsUtil::validatePassword(m_setUp->text()))
        return QStringLiteral("新密码必须为6-16位数字或字母，并区分大小写");
    if (m_confirmNewPWD->text() != m_setUp->text())
        return QStringLiteral("两次输入的新密码不一致，请重新输入");
    return {};
}

void ChangeLoginPWDViewController::confirmBtnClicked()
{
    if (saysFault({fault()}) || !isConnectionAvailable()) return;
    const QString password = m_setUp->text();
    const QString body =
        JsonText::filled(QStringLiteral(R"({"account":"%@", "newPwd":"%@", "oldPwd":"%@", "userId":"%@"})"),
                         {FileUtil::getUserInfo("USERNAME"), password, FileUtil::getUserInfo("PASSWORD"),
                          FileUtil::getUserInfo("LOGINUSERID")});
    ask({.key = QStringLiteral("ChangePwdURL"), .body = body, .withCredential = true},
        [this, password](const LoginLibraryReply &reply) {
            if (reply.isSuccess()) FileUtil::changeUserInfo({{QStringLiteral("PASSWORD"), password}});
            say(reply.message());
            back();
        });
}

void ChangeLoginPWDViewController::back()
{
    AccountScreen::back();
    for (AccountField *field : {m_currentPWD, m_setUp, m_confirmNewPWD}) field->clear();
}
