#include "TradePasswordForm.h"

#include <core/formats/Money.h>
#include <core/state/UserControl.h>
#include <core/widgets/bar/WayBack.h>
#include <core/widgets/notices/LibraryHuds.h>
#include <kit/Clock.h>
#include <kit/dialogs/Alert.h>
#include <kit/text/JsonText.h>

namespace {

constexpr int outcomeTime = 1'000; // milliseconds
constexpr int mostTries = 4;       // a service may lock whoever names many wrong passwords

bool isSet(const LibraryReply &reply) { return reply.status == 200 && reply.hasCodeZero(); }

bool isRefused(const LibraryReply &reply) { return reply.code().value_or(0) != 0; }

} // namespace

TradePasswordForm::TradePasswordForm(const Manner &manner)
    : FormScreen(u"News/Pay/TradePasswordView.qml"_s, manner.title), m_manner(manner)
{
    nav()->setColor(manner.color);
    for (const QString &placeholder : manner.placeholders)
        m_fields.append(new FormField(FormField::Password, placeholder, this));
}

void TradePasswordForm::leave()
{
    hideSign();
    ViewController *below = parentController();
    if (below && below->childControllers().contains(this))
        below->removeChild(this, ScreenList::Slide::FromRight);
    else
        popIfTopmost(this);
}

QString TradePasswordForm::changeBody(const QString &oldPassword, const QString &newPassword)
{
    return JsonText::filled(uR"({"oldPwd":"%@","newPwd":"%@"})"_s,
                            {Money::md5HexDigest(oldPassword), Money::md5HexDigest(newPassword)});
}

QColor TradePasswordForm::buttonColor() const
{
    return m_manner.buttonColor.isValid() ? m_manner.buttonColor : nav()->accent();
}

TypedPasswords TradePasswordForm::typed() const
{
    const auto fromEnd = [this](int place) {
        return place < m_fields.size() ? m_fields.at(m_fields.size() - 1 - place)->text() : QString();
    };
    return {.current = fromEnd(2), .chosen = fromEnd(1), .repeated = fromEnd(0)};
}

void TradePasswordForm::confirmBtnClicked()
{
    const auto broken = std::ranges::find_if_not(
        m_manner.rules, [typed = typed()](const PasswordRule &rule) { return rule.holds(typed); });
    if (broken == m_manner.rules.end()) {
        endEditing();
        if (isConnectionAvailable()) requestData();
        return;
    }
    for (int place = 0; place < broken->emptied; ++place) m_fields.at(m_fields.size() - 1 - place)->clear();
    Alert::show(m_manner.alertTitle, broken->fault, {m_manner.alertButton});
}

bool TradePasswordForm::isConnectionAvailable()
{
    if (LibraryHuds::isReachable()) return true;
    LibraryHuds::say(m_manner.offlineNotice, this, m_manner.offlineTime);
    return false;
}

// After lost answers any of the passwords that were sent may stand already. Then the next try is refused, and
// that one is the password to replace: but only for whoever names the same current one as before.
void TradePasswordForm::requestData()
{
    m_sign = Hud::show(m_manner.sign, this);
    if (UserControl::applicationContext().isEmpty()) return answered({});
    const TypedPasswords passwords = typed();
    QStringList bodies{m_manner.body(passwords)};
    for (const TypedPasswords &sent : m_uncertain)
        if (sent.current == passwords.current) bodies += changeBody(sent.chosen, passwords.chosen);
    bodies.removeDuplicates();
    send(bodies.mid(0, mostTries), passwords);
}

// The first of the bodies that is not refused.
void TradePasswordForm::send(QStringList bodies, const TypedPasswords &passwords)
{
    LibraryCall call = m_manner.service;
    call.body = bodies.takeFirst();
    call.send(this, [this, bodies, passwords](const LibraryReply &reply) {
        if (!m_user.isStillThere()) return;
        if (isRefused(reply) && !bodies.isEmpty()) return send(bodies, passwords);
        if (isSet(reply))
            m_uncertain.clear();
        else if (!isRefused(reply))
            m_uncertain.prepend(passwords);
        answered(reply);
    });
}

void TradePasswordForm::answered(const LibraryReply &reply)
{
    const auto goOn = [this, succeeded = isSet(reply)] {
        if (succeeded) finished();
    };
    if (m_manner.tells == Tells::ByAlert) {
        hideSign();
        Alert::show(m_manner.alertTitle, outcomeOf(reply), {m_manner.alertButton}, this,
                    [goOn](int) { goOn(); });
        return;
    }
    if (m_sign) m_sign->setText(outcomeOf(reply));
    Clock::after(outcomeTime, this, [this, goOn] {
        hideSign();
        goOn();
    });
}

void TradePasswordForm::hideSign()
{
    if (m_sign) m_sign->hide();
}

// An alert about a success has words of its own; otherwise the service's come first.
QString TradePasswordForm::outcomeOf(const LibraryReply &reply) const
{
    const bool hasOwnWords = isSet(reply) && m_manner.tells == Tells::ByAlert;
    if (!hasOwnWords && !reply.message().isEmpty()) return reply.message();
    return isSet(reply) ? m_manner.success : LibraryHuds::failureWords(m_manner.failure);
}
