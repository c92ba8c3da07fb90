#include "AccountScreen.h"

#include "ViewAnimationUtil.h"

#include <kit/Alert.h>
#include <kit/Reachability.h>
#include <session/Endpoints.h>

AccountScreen::AccountScreen(const QString &viewFile, const QString &title, QObject *keeper,
                             const CustomNav::Button &right)
    : ViewController(QStringLiteral("News/Account/") + viewFile, keeper),
      m_nav(CustomNav::commonCustomNav(title, this, {[this] { back(); }}, right))
{
    setTitle(title);
}

void AccountScreen::back() { ViewAnimationUtil::childViewRemoveFormSuperView(this); }

void AccountScreen::say(const QString &message)
{
    Alert::show(QStringLiteral("温馨提示"), message, {QStringLiteral("知道了")});
}

bool AccountScreen::isConnectionAvailable(const QString &service, int noticeTime)
{
    if (Reachability::instance().isReachable(Endpoints::host(service))) return true;
    Hud::show({.text = QStringLiteral("网络连接异常，请检查网络"), .minimumSize = {132, 108}}, this)
        ->hideAfter(noticeTime);
    return false;
}

QPointer<Hud> AccountScreen::wait(const QString &text) { return Hud::show({text, true}, this); }

void AccountScreen::ask(const LoginLibraryCall &call, Answer answer, const QString &waitingText)
{
    call.send(this, [hud = wait(waitingText), answer = std::move(answer)](const LoginLibraryReply &reply) {
        if (hud) hud->hide();
        answer(reply);
    });
}
