#include "PhoneAccountBindViewController.h"

#include <kit/JsonText.h>
#include <kit/NotificationCenter.h>
#include <kit/RegularExpressions.h>
#include <session/FileUtil.h>

PhoneAccountBindViewController::PhoneAccountBindViewController(QObject *keeper, int flag)
    : AccountScreen(QStringLiteral("PhoneBindView.qml"), QStringLiteral("绑定手机"), keeper), m_flag(flag),
      m_phoneNo(new AccountField(
          {.name = QStringLiteral("phone"),
           .glyph = QStringLiteral("smartphone"),
           .placeholder = FileUtil::getPlaceHolderTextByKey(QStringLiteral("PhoneBindPhoneNoTextFiledPH"))},
          this)),
      m_autoCode(new AccountField(
          {.name = QStringLiteral("message code"),
           .glyph = QStringLiteral("sms"),
           .placeholder = FileUtil::getPlaceHolderTextByKey(QStringLiteral("PhoneBindAutoCodeTextFiledPH"))},
          this)),
      m_authCodeButton(new CodeButton(QStringLiteral("重新获取(%1)"), this))
{
}

void PhoneAccountBindViewController::authCodeBtnClicked()
{
    const QString phone = m_phoneNo->text();
    if (!RegularExpressionsUtil::validateMobile(phone))
        return say(QStringLiteral("手机格式不正确，请重新输入"));
    m_authCodeButton->countDown(119);
    const JsonText account = JsonText().add(QStringLiteral("NewAccount"), phone);
    const QString body = JsonText()
                             .add(QStringLiteral("changeAccountDTO"), account)
                             .add(QStringLiteral("genAuthCodeType"), "4")
                             .text();
    LoginLibraryCall{QStringLiteral("NewAccountGenAuthCodeURL"), body}.send(
        this, [](const LoginLibraryReply &reply) {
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
    const QString complaint = fault();
    if (!complaint.isNull()) return say(complaint);
    if (isConnectionAvailable(QStringLiteral("user"), 3'000)) bind(FileUtil::getUserInfoDic());
}

void PhoneAccountBindViewController::bind(const QVariantMap &record)
{
    const QString body =
        JsonText()
            .add(QStringLiteral("Account"), m_phoneNo->text())
            .add(QStringLiteral("AuthCode"), m_autoCode->text())
            .add(QStringLiteral("OldAccount"), record.value(QStringLiteral("USERNAME")).toString())
            .add(QStringLiteral("UserId"), record.value(QStringLiteral("LOGINUSERID")).toString())
            .text();
    const LoginLibraryCall call{
        .key = QStringLiteral("BindPhoneAccountURL"), .body = body, .withCredential = true};
    call.send(this, [this, hud = wait()](const LoginLibraryReply &reply) {
        if (reply.isSuccess()) return bound(hud, reply.message());
        if (hud) hud->hide();
        say(reply.message());
    });
}

// Another module's reader sees the service's own words for a second before the screen closes.
void PhoneAccountBindViewController::bound(const QPointer<Hud> &hud, const QString &message)
{
    const auto end = [this, hud] {
        if (hud) hud->hide();
        if (m_flag != 1) Hud::show({.text = QStringLiteral("绑定成功"), .fontSize = 16})->hideAfter(2'000);
        back();
        NotificationCenter::instance().post(QStringLiteral("BindPhoneSuccess"));
    };
    if (m_flag != 1) return end();
    if (hud) hud->setText(message);
    Clock::after(1'000, this, end);
}

void PhoneAccountBindViewController::back()
{
    AccountScreen::back();
    m_phoneNo->clear();
    m_autoCode->clear();
}
