#include "PhoneCodeScreen.h"

#include "AccountRules.h"
#include "AccountScreens.h"
#include "LoginViewController.h"
#include "ViewAnimationUtil.h"

#include <QImage>
#include <kit/HttpClient.h>
#include <kit/JsonText.h>
#include <session/FileUtil.h>

PhoneCodeScreen::PhoneCodeScreen(const QString &viewFile, const QString &title, QObject *keeper,
                                 const Manner &manner)
    : AccountScreen(viewFile, title, keeper), m_manner(manner),
      m_phone(new AccountField({.name = QStringLiteral("phone"),
                                .glyph = QStringLiteral("smartphone"),
                                .placeholder = QStringLiteral("请输入手机号"),
                                .limit = 11,
                                .blanksCount = false},
                               this)),
      m_graphCode(new AccountField({.name = QStringLiteral("picture code"),
                                    .glyph = QStringLiteral("image"),
                                    .placeholder = QStringLiteral("图形验证码")},
                                   this)),
      m_autoCode(new AccountField({.name = QStringLiteral("message code"),
                                   .glyph = QStringLiteral("sms"),
                                   .placeholder = QStringLiteral("短信验证码"),
                                   .limit = 6},
                                  this)),
      m_passWord(new AccountField({.name = QStringLiteral("password"),
                                   .glyph = QStringLiteral("lock"),
                                   .placeholder = QStringLiteral("6-16位字母或数字"),
                                   .secure = true,
                                   .limit = 16},
                                  this)),
      m_authCodeButton(new CodeButton(QStringLiteral("%1"), this))
{
}

bool PhoneCodeScreen::isConnectionAvailable()
{
    return AccountScreen::isConnectionAvailable(m_manner.service, m_manner.noticeTime);
}

void PhoneCodeScreen::refreshGraphCodeBtnClicked()
{
    if (isConnectionAvailable()) fetchPicture(m_manner.pictureKey, true);
}

void PhoneCodeScreen::fetchPicture(const QString &key, bool tellsFailure)
{
    m_fetching = std::make_unique<QObject>();
    const HttpRequest request{.method = "GET", .address = FileUtil::getURLAddressByKey(key)};
    HttpClient::instance().send(request, m_fetching.get(), [this, tellsFailure](const HttpReply &reply) {
        const bool arrived = reply.status == 200 && !QImage::fromData(reply.body).isNull();
        showPicture(arrived ? reply.body : QByteArray());
        if (!arrived && tellsFailure) say(QStringLiteral("获取图形验证码失败"));
    });
}

void PhoneCodeScreen::showPicture(const QByteArray &bytes)
{
    m_graphCodeImage = bytes.isEmpty()
                           ? QString()
                           : QStringLiteral("data:image;base64,") + QString::fromLatin1(bytes.toBase64());
    Q_EMIT graphCodeImageChanged();
}

void PhoneCodeScreen::authCodeBtnClicked()
{
    const QString phone = m_phone->textWithoutBlanks(), picture = m_graphCode->textWithoutBlanks();
    for (const QString &fault : {AccountRules::phoneFault(phone), AccountRules::pictureCodeFault(picture)})
        if (!fault.isNull()) return say(fault);
    if (!isConnectionAvailable()) return;
    m_phone->setText(phone);
    m_graphCode->setText(picture);
    m_authCodeButton->block();
    getAutoCode();
}

void PhoneCodeScreen::getAutoCode()
{
    const QString body = JsonText::filled(
        QStringLiteral(
            R"({"changeAccountDTO":{"PicAuthCode":"%@","AuthCode":"%@","NewAccount":"%@","GenAuthCodeType":"%@"}})"),
        {m_graphCode->text(), m_autoCode->text(), m_phone->text(), m_manner.codeType});
    LoginLibraryCall{QStringLiteral("NewAccountGenAuthCodePhoneWithPicURL"), body, 10'000}.send(
        this, [this](const LoginLibraryReply &reply) { codeAnswered(reply); });
}

void PhoneCodeScreen::codeAnswered(const LoginLibraryReply &reply)
{
    const bool arrived = reply.status == 200 && !reply.json.isEmpty();
    const bool isNothing = reply.json.value(QStringLiteral("Message")).isNull();
    const QString message = isNothing ? QStringLiteral("获取验证码失败") : reply.message();
    if (arrived && reply.isSuccess()) {
        m_authCodeButton->countDown(120);
        fetchPicture(QStringLiteral("GetValidateCodeURL"), false);
    } else {
        m_authCodeButton->release();
        m_graphCode->clear();
    }
    say(arrived ? message : QStringLiteral("短信验证码获取失败，请重新获取"));
}

void PhoneCodeScreen::submit(const QString &key, const QString &body)
{
    const QString account = m_phone->textWithoutBlanks(), password = m_passWord->text();
    const auto answered = [this, account, password, hud = wait()](const LoginLibraryReply &reply) {
        const bool arrived = reply.status == 200 && !reply.json.isEmpty();
        const bool succeeded = arrived && reply.isSuccess();
        const QString message = succeeded && !m_manner.success.isNull() ? m_manner.success : reply.message();
        if (succeeded) SilentLogin::start(m_manner.cause, account, password);
        if (hud) hud->setText(arrived ? message : m_manner.failure);
        Clock::after(1'000, this, [this, hud, succeeded] {
            if (hud) hud->hide();
            if (succeeded) closeAll();
        });
    };
    LoginLibraryCall{key, body, 10'000}.send(this, answered);
}

// The login screen slides out and takes along what lies over it.
void PhoneCodeScreen::closeAll()
{
    AccountScreens &screens = AccountScreens::instance();
    screens.findAndRegisteRetToView();
    const ViewController *login = screens.loginScreen();
    for (ViewController *screen = this; screen && screen != login; screen = screen->parentController())
        ViewAnimationUtil::removeAfterSlide(screen);
    for (AccountField *field : {m_phone, m_passWord, m_autoCode}) field->clear();
}

void PhoneCodeScreen::empty()
{
    for (AccountField *field : {m_passWord, m_phone, m_autoCode, m_graphCode}) field->clear();
    m_fetching.reset();
    showPicture({});
}

void PhoneCodeScreen::back()
{
    AccountScreen::back();
    empty();
}
