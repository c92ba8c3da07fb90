#include "PhoneCodeScreen.h"

#include "AccountRules.h"
#include "ViewAnimationUtil.h"

#include <QImage>
#include <account/AccountScreens.h>
#include <kit/network/HttpClient.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <session/FileUtil.h>

namespace {

constexpr int phoneLength = 11, messageCodeLength = 6, longestPassword = 16;
constexpr int timeout = 10'000;
constexpr int secondsBetweenCodes = 120;

} // namespace

PhoneCodeScreen::PhoneCodeScreen(const Setup &setup, const Manner &manner, QObject *keeper)
    : AccountScreen(setup, keeper), m_manner(manner),
      m_phone(new FormField(FormField::Phone, u"请输入手机号"_s, this,
                            InputFilters::atMostBesideBlanks(phoneLength))),
      m_graphCode(new FormField(FormField::PictureCode, u"图形验证码"_s, this)),
      m_autoCode(new FormField(FormField::MessageCode, u"短信验证码"_s, this,
                               InputFilters::atMost(messageCodeLength))),
      m_passWord(new FormField(FormField::Password, manner.passwordPlaceholder, this,
                               InputFilters::atMost(longestPassword))),
      m_authCodeButton(new CodeButton(u"%1"_s, this))
{
}

void PhoneCodeScreen::openOver(ViewController *opener)
{
    empty();
    ViewAnimationUtil::superViewAddSubview(opener, this);
    refreshGraphCodeBtnClicked();
}

void PhoneCodeScreen::refreshGraphCodeBtnClicked()
{
    if (isConnectionAvailable()) fetchPicture(m_manner.pictureKey, OnFailure::Tell);
}

// A message has used the picture up.
void PhoneCodeScreen::autoRefreshGraphCodeImage()
{
    fetchPicture(u"GetValidateCodeURL"_s, OnFailure::KeepQuiet);
}

void PhoneCodeScreen::fetchPicture(const QString &key, OnFailure onFailure)
{
    m_fetching = std::make_unique<QObject>();
    const HttpRequest request{
        .method = "GET", .address = FileUtil::getURLAddressByKey(key), .timeout = timeout};
    HttpClient::instance().send(request, m_fetching.get(), [this, onFailure](const HttpReply &reply) {
        const bool arrived = reply.status == 200 && !QImage::fromData(reply.body).isNull();
        showPicture(arrived ? reply.body : QByteArray());
        if (!arrived && onFailure == OnFailure::Tell) say(u"获取图形验证码失败"_s);
    });
}

void PhoneCodeScreen::showPicture(const QByteArray &bytes)
{
    m_graphCodeImage =
        bytes.isEmpty() ? QString() : u"data:image;base64,"_s + QString::fromLatin1(bytes.toBase64());
    Q_EMIT graphCodeImageChanged();
}

void PhoneCodeScreen::authCodeBtnClicked()
{
    const QString phone = m_phone->textWithoutBlanks(), picture = m_graphCode->textWithoutBlanks();
    if (saysFault({AccountRules::phoneFault(phone), AccountRules::pictureCodeFault(picture)})) return;
    if (!isConnectionAvailable()) return;
    m_phone->setText(phone);
    m_graphCode->setText(picture);
    m_authCodeButton->block();
    getAutoCode();
}

void PhoneCodeScreen::getAutoCode()
{
    const JsonText request = JsonText()
                                 .add(u"PicAuthCode"_s, m_graphCode->text())
                                 .add(u"AuthCode"_s, m_autoCode->text())
                                 .add(u"NewAccount"_s, m_phone->text())
                                 .add(u"GenAuthCodeType"_s, m_manner.codeType);
    const LoginLibraryCall call{u"NewAccountGenAuthCodePhoneWithPicURL"_s,
                                JsonText().add(u"changeAccountDTO"_s, request).text(), timeout};
    call.send(this, [this](const LoginLibraryReply &reply) { codeAnswered(reply); });
}

// This service refuses in two ways, and its null stands for words.
void PhoneCodeScreen::codeAnswered(LoginLibraryReply reply)
{
    if (Values::text(reply.json.value(u"StatusCode"_s)) == u"400") reply.json[u"IsSuccess"_s] = false;
    if (reply.json.value(u"Message"_s).isNull()) reply.json[u"Message"_s] = u"获取验证码失败"_s;
    if (!m_authCodeButton->answered(reply)) return m_graphCode->clear();
    m_authCodeButton->countDown(secondsBetweenCodes);
    autoRefreshGraphCodeImage();
}

void PhoneCodeScreen::submit(const QString &key, const QString &body)
{
    const QString account = m_phone->textWithoutBlanks(), password = m_passWord->text();
    askAndHoldSign({key, body, timeout}, [=, this](const QPointer<Hud> &sign,
                                                   const LoginLibraryReply &reply) {
        if (succeeded(reply)) SilentLogin::autoLogin(m_manner.cause, account, password);
        conclude(sign, newsOf(reply, m_manner.failure, m_manner.success), [this, closes = succeeded(reply)] {
            if (closes) closeAll();
        });
    });
}

void PhoneCodeScreen::closeAll()
{
    AccountScreens::instance().findAndRegisteRetToView(this);
    for (FormField *field : {m_phone, m_passWord, m_autoCode}) field->clear();
}

void PhoneCodeScreen::empty()
{
    for (FormField *field : {m_passWord, m_phone, m_autoCode, m_graphCode}) field->clear();
    m_fetching.reset();
    showPicture({});
}

void PhoneCodeScreen::back()
{
    AccountScreen::back();
    empty();
}
