#include "ChangeLoginPWDViewController.h"

#include <kit/JsonText.h>
#include <kit/RegularExpressions.h>
#include <session/FileUtil.h>

ChangeLoginPWDViewController::ChangeLoginPWDViewController(QObject *keeper)
    : AccountScreen(QStringLiteral("ChangePasswordView.qml"), QStringLiteral("修改登录密码"), keeper),
      m_currentPWD(passwordField("current password", "ChangeLoginPWDCurrentPWDPH")),
      m_setUp(passwordField("new password", "ChangeLoginPWDSetUPPWDPH")),
      m_confirmNewPWD(passwordField("repeated password", "ChangeLoginPWDConfirmPWDPH"))
{
}

AccountField *ChangeLoginPWDViewController::passwordField(const char *name, const char *placeholderKey)
{
    return new AccountField({.name = QString::fromLatin1(name),
                             .glyph = QStringLiteral("lock"),
                             .placeholder = FileUtil::getPlaceHolderTextByKey(QLatin1String(placeholderKey)),
                             .secure = true},
                            this);
}

QString ChangeLoginPWDViewController::fault(const QString &storedPassword) const
{
    if (m_currentPWD->text().isEmpty()) return QStringLiteral("请先输入当前密码");
    if (m_currentPWD->text() != storedPassword) return QStringLiteral("当前密码不正确，请重新输入");
    if (!RegularExpressionsUtil::validatePassword(m_setUp->text()))
        return QStringLiteral("新密码必须为6-16位数字或字母，并区分大小写");
    if (m_confirmNewPWD->text() != m_setUp->text())
        return QStringLiteral("两次输入的新密码不一致，请重新输入");
    return {};
}

void ChangeLoginPWDViewController::confirmBtnClicked()
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    const auto stored = [&record](const char *key) { return record.value(QLatin1String(key)).toString(); };
    const QString complaint = fault(stored("PASSWORD"));
    if (!complaint.isNull()) return say(complaint);
    if (!isConnectionAvailable(QStringLiteral("user"), 2'500)) return;
    const QString password = m_setUp->text();
    const QString body =
        JsonText::filled(QStringLiteral(R"({"account":"%@", "newPwd":"%@", "oldPwd":"%@", "userId":"%@"})"),
                         {stored("USERNAME"), password, stored("PASSWORD"), stored("LOGINUSERID")});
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
