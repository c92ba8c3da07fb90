#include "TradePasswordForm.h"

#include <core/state/UserControl.h>
#include <core/widgets/LibraryHuds.h>
#include <core/widgets/WayBack.h>
#include <kit/Clock.h>
#include <kit/dialogs/Alert.h>

namespace {

constexpr int outcomeTime = 1'000; // milliseconds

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
    Hud::hideAll(this); // after a second tap
    LibraryHuds::say(m_manner.offlineNotice, this, m_manner.offlineTime);
    return false;
}

void TradePasswordForm::requestData()
{
    m_sign = Hud::show(m_manner.sign, this);
    if (UserControl::applicationContext().isEmpty()) return answered({});
    LibraryCall call = m_manner.service;
    call.body = m_manner.body(typed());
    call.sendForSure(this, [this](const LibraryReply &reply) {
        if (m_user.isStillThere()) answered(reply);
    });
}

void TradePasswordForm::answered(const LibraryReply &reply)
{
    const auto goOn = [this, isSet = reply.hasCodeZero()] {
        if (isSet) finished();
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
    const bool isSet = reply.hasCodeZero(), hasOwnWords = isSet && m_manner.tells == Tells::ByAlert;
    if (!hasOwnWords && !reply.message().isEmpty()) return reply.message();
    return isSet ? m_manner.success : m_manner.failure;
}
