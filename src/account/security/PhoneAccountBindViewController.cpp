#include "PhoneAccountBindViewController.h"

#include "AccountNames.h"

#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/text/JsonText.h>
#include <kit/text/RegularExpressions.h>
#include <session/FileUtil.h>

namespace {

constexpr int secondsBetweenCodes = 119;
const QString codeForBinding = u"4"_s;

} // namespace

PhoneAccountBindViewController::PhoneAccountBindViewController(QObject *keeper, int flag)
    : AccountScreen({.viewFile = u"PhoneBindView.qml"_s, .title = u"绑定手机"_s, .offlineNoticeTime = 3'000},
                    keeper),
      m_flag(flag), m_phoneNo(addField(FormField::Phone, "PhoneBindPhoneNoTextFiledPH")),
      m_autoCode(addField(FormField::MessageCode, "PhoneBindAutoCodeTextFiledPH")),
      m_authCodeButton(new CodeButton(u"重新获取(%1)"_s, this))
{
}

void PhoneAccountBindViewController::authCodeBtnClicked()
{
    const QString phone = m_phoneNo->text();
    if (!RegularExpressionsUtil::validateMobile(phone)) return say(u"手机格式不正确，请重新输入"_s);
    m_authCodeButton->countDown(secondsBetweenCodes);
    const JsonText account = JsonText().add(u"NewAccount"_s, phone);
    const JsonText body =
        JsonText().add(u"changeAccountDTO"_s, account).add(u"genAuthCodeType"_s, codeForBinding);
    const LoginLibraryCall call{u"NewAccountGenAuthCodeURL"_s, body.text()};
    call.send(this, [this](const LoginLibraryReply &reply) {
        // Without a word from the service, the counting button tells that the code is on its way.
        if (!succeeded(reply) || !reply.message().isEmpty()) m_authCodeButton->answered(reply);
    });
}

QString PhoneAccountBindViewController::fault() const
{
    if (m_phoneNo->text().isEmpty()) return u"请输入您要绑定的手机号"_s;
    if (!RegularExpressionsUtil::validateMobile(m_phoneNo->text())) return u"您输入的手机号有误"_s;
    if (!RegularExpressionsUtil::validateAutoCode(m_autoCode->text()))
        return u"验证码格式不正确，请重新输入"_s;
    return {};
}

void PhoneAccountBindViewController::bindBtnClicked()
{
    if (saysFault({fault()}) || !isConnectionAvailable()) return;
    const JsonText body = JsonText()
                              .add(u"Account"_s, m_phoneNo->text())
                              .add(u"AuthCode"_s, m_autoCode->text())
                              .add(u"OldAccount"_s, FileUtil::getUserInfo("USERNAME"))
                              .add(u"UserId"_s, FileUtil::getUserInfo("LOGINUSERID"));
    const LoginLibraryCall call{.key = u"BindPhoneAccountURL"_s, .body = body.text(), .withCredential = true};
    askAndHoldSign(call, std::bind_front(&PhoneAccountBindViewController::answered, this));
}

void PhoneAccountBindViewController::answered(const QPointer<Hud> &sign, const LoginLibraryReply &reply)
{
    if (succeeded(reply) && m_flag == ForModule)
        return conclude(sign, reply.message(), [this] { closeAsBound(); });
    if (sign) sign->hide();
    succeeded(reply) ? tellBound() : failed(m_phoneNo->text(), reply);
}

// After a lost answer the number may be bound already, and is refused for that. Then the accounts tell.
void PhoneAccountBindViewController::failed(const QString &phone, const LoginLibraryReply &reply)
{
    const auto tell = [](const LoginLibraryReply &failure) { say(newsOf(failure, u"绑定失败"_s)); };
    if (!reply.isRefusal()) m_uncertain.insert(phone);
    if (!reply.isRefusal() || !m_uncertain.contains(phone)) return tell(reply);
    ask(AccountNames::call(), [this, phone, reply, tell](const LoginLibraryReply &accounts) {
        AccountNames names(FileUtil::getUserInfo("USERNAME"));
        names.apply(accounts);
        if (names.phone().value == phone) return tellBound();
        tell(accounts.status == 200 ? reply : accounts);
    });
}

void PhoneAccountBindViewController::tellBound()
{
    closeAsBound();
    toast(u"绑定成功"_s);
}

void PhoneAccountBindViewController::closeAsBound()
{
    back();
    NotificationCenter::instance().post(Notifications::bindPhoneSuccess);
}

void PhoneAccountBindViewController::back()
{
    AccountScreen::back();
    m_phoneNo->clear();
    m_autoCode->clear();
}
