#include "AccountScreen.h"

#include "ViewAnimationUtil.h"

#include <kit/Clock.h>
#include <kit/Log.h>
#include <kit/dialogs/Alert.h>
#include <kit/network/Reachability.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr QSize offlineNoticeSize{132, 108};
constexpr int toastFontSize = 16;

bool isWell(const LoginLibraryReply &reply) { return reply.status / 100 == 2; }

} // namespace

AccountScreen::AccountScreen(const Setup &setup, QObject *keeper)
    : FormScreen(u"News/Account/"_s + setup.viewFile, setup.title, setup.right, keeper), m_setup(setup)
{
}

bool AccountScreen::isCovered() const
{
    return FormScreen::isCovered() || (m_presented && m_presented->hasAppeared());
}

void AccountScreen::present(ViewController *page)
{
    m_presented = page;
    connect(page, &ViewController::appearedChanged, this, &AccountScreen::coveredChanged);
    ViewAnimationUtil::superViewAddSubview(nullptr, page);
}

void AccountScreen::back() { ViewAnimationUtil::childViewRemoveFormSuperView(this); }

QString AccountScreen::currentUser() { return session()->getUserID(); }

void AccountScreen::say(const QString &message, QObject *context, std::function<void()> afterwards)
{
    Alert::show(u"温馨提示"_s, message, {u"知道了"_s}, context, [afterwards = std::move(afterwards)](int) {
        if (afterwards) afterwards();
    });
}

void AccountScreen::toast(const QString &text, int milliseconds)
{
    Hud::show({.text = text, .fontSize = toastFontSize})->hideAfter(milliseconds);
}

bool AccountScreen::succeeded(const LoginLibraryReply &reply) { return isWell(reply) && reply.isSuccess(); }

QString AccountScreen::newsOf(const LoginLibraryReply &reply, const QString &failure, const QString &success)
{
    if (succeeded(reply)) return success.isNull() ? reply.message() : success;
    return isWell(reply) && !reply.message().isEmpty() ? reply.message() : failure;
}

FormField *AccountScreen::addField(FormField::Kind kind, const char *placeholderKey)
{
    return new FormField(kind, FileUtil::getPlaceHolderTextByKey(QLatin1String(placeholderKey)), this);
}

bool AccountScreen::saysFault(std::initializer_list<QString> faults)
{
    const auto fault = std::ranges::find_if_not(faults, &QString::isNull);
    if (fault != faults.end()) say(*fault);
    return fault != faults.end();
}

bool AccountScreen::isConnectionAvailable()
{
    if (Reachability::instance().isReachable(Endpoints::host(m_setup.service))) return true;
    Hud::show({.text = u"网络连接异常，请检查网络"_s, .minimumSize = offlineNoticeSize}, this)
        ->hideAfter(m_setup.offlineNoticeTime);
    return false;
}

HudLook AccountScreen::waitingSign(const QString &text) { return {.text = text, .waiting = true}; }

HudLook AccountScreen::dimmedSign(const QString &text)
{
    return {.text = text, .waiting = true, .dimmed = true};
}

void AccountScreen::ask(const LoginLibraryCall &call, Answer answer, const HudLook &sign)
{
    const auto answered = [answer = std::move(answer)](const QPointer<Hud> &shown,
                                                       const LoginLibraryReply &reply) {
        if (shown) shown->hide();
        answer(reply);
    };
    askAndHoldSign(call, answered, sign);
}

void AccountScreen::askAndHoldSign(const LoginLibraryCall &call, AnswerUnderSign answer, const HudLook &sign)
{
    const QPointer<Hud> shown = Hud::show(sign, this);
    if (sign.canBeLeft && !m_visit) m_visit = std::make_unique<QObject>();
    if (sign.canBeLeft) connect(m_visit.get(), &QObject::destroyed, shown, &Hud::hide);
    call.send(sign.canBeLeft ? m_visit.get() : this,
              [shown, isPersonal = call.withCredential, asker = currentUser(),
               answer = std::move(answer)](const LoginLibraryReply &reply) {
                  if (!isPersonal || asker == currentUser()) return answer(shown, reply);
                  if (shown) shown->hide();
                  qCInfo(moduleLog, "an answer for a former user was dropped");
              });
}

void AccountScreen::conclude(const QPointer<Hud> &sign, const QString &outcome,
                             std::function<void()> afterwards)
{
    if (sign) sign->setText(outcome);
    Clock::after(briefTime, this, [sign, afterwards = std::move(afterwards)] {
        if (sign) sign->hide();
        afterwards();
    });
}
