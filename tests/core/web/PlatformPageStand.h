/*
 * Puts a web screen on a simulated phone over a running test platform, so that a test can press
 * things by id and wait for the page they lead to. The constructor swaps in a share panel that
 * keeps notes and a fixed coin balance, then launches a session. Hand a screen to show() or
 * watch() before using the page helpers, which rely on the screen and the ended loads kept there.
 * Helpers that set off a load empty that list first, so arrivesAt() is not satisfied by an earlier
 * page.
 */
#pragma once

#include "../../session/SessionStand.h"
#include "Elsewhere.h"
#include "NotingBox.h"
#include "Phone.h"

#include <core/doors/CoinDoors.h>
#include <core/web/screen/WebScreen.h>
#include <kit/screens/NavigationController.h>
#include <platform/server/Services.h>
#include <session/SilentLogin.h>

// A navigation with a home, for screens that show the platform's own pages, whose links have ids.
struct PlatformPageStand : SessionStand
{
    PlatformPageStand()
    {
        Doors::closeAll();
        SharingDoors::open().shareBox = [this](ViewController *owner, const auto &chosen) {
            // The screen's callback is kept, so a test can make the choice in the panel's place.
            choose = chosen;
            return box = new NotingBox(owner);
        };
        CoinDoors::open().coinBalance = [](QObject *, const auto &answer) { answer("320000"); };
        if (!launch()) qFatal("no session");
    }

    bool logIn(const QString &account = "13800000001", const QString &password = "lanwan1")
    {
        SilentLogin::autoLogin(SilentLogin::Cause::Registration, account, password);
        return Phone::waitFor(
            [&] { return session()->getUserAccount() == account && session()->isUserOfficialLogin(); });
    }
    QString on(const QString &host, const QString &path) const
    {
        return u"http://%1.localhost:%2%3"_s.arg(host, QString::number(platform.port()), path);
    }
    bool goesOffline()
    {
        platform.close();
        return Phone::waitFor([&] {
            // isReachable() tells what was found last, so the finding is renewed while waiting for
            // it to turn.
            Reachability::instance().renew(Endpoints::host("net"), this, [](bool) {});
            return !Reachability::instance().isReachable(Endpoints::host("net"));
        });
    }

    void watch(WebScreen *shown)
    {
        screen = shown;
        ends.clear();
        connect(screen->page(), &WebPage::loadEnded, this, [this](const LoadEnd &end) { ends += end; });
    }
    void show(WebScreen *shown)
    {
        watch(shown);
        navigation->push(screen, false);
    }
    bool arrivesAt(const QString &part)
    {
        return Phone::waitFor([&] {
            // An ended load is not enough, since a script may have started another one by now;
            // hence isLoading().
            return !ends.isEmpty() && ends.last().succeeded() && ends.last().address.contains(part) &&
                   !screen->page()->isLoading();
        });
    }
    QString valueOf(const QString &script)
    {
        std::optional<QString> value;
        // Context object for the answer: it dies with this call, as do the variables that the
        // callback writes to.
        QObject waiting;
        screen->page()->runScript(script, &waiting, [&](const QVariant &given) { value = given.toString(); });
        return Phone::waitFor([&] { return value.has_value(); }) ? *value : u"no answer"_s;
    }
    bool reads(const QString &words)
    {
        return Phone::waitFor([&] { return valueOf("document.body.innerText").contains(words); });
    }
    void follow(const QString &link)
    {
        ends.clear();
        screen->page()->runScript(u"document.getElementById('%1').click()"_s.arg(link));
    }
    bool follows(const QString &link, const QString &part)
    {
        follow(link);
        return arrivesAt(part);
    }
    // Really presses it: the way back skips pages that only a script has left.
    bool presses(const QString &id)
    {
        const QString middle = valueOf(
            u"window.isPressed = false;"
            "document.getElementById('%1').addEventListener('click', () => window.isPressed = true, true);"
            "document.getElementById('%1').scrollIntoView({block: 'nearest'});"
            "(r => (r.x + r.width / 2) + ' ' + (r.y + r.height / 2))"
            "(document.getElementById('%1').getBoundingClientRect())"_s.arg(id));
        // A missing element gives no coordinates. Both halves then read as 0, and the null point
        // means there is nothing to press.
        const QPointF onPage(middle.section(' ', 0, 0).toDouble(), middle.section(' ', 1).toDouble());
        if (onPage.isNull()) return false;
        ends.clear();
        // The rectangle is measured within the page, the click within the phone's view, hence the
        // shift: (10, 20) is pressed at (10, 84).
        QTest::mouseClick(phone.view(), Qt::LeftButton, {}, (onPage + QPointF(0, 64)).toPoint());
        return true;
    }
    // A page that has not been painted yet takes no presses. One that has taken it may still wait for the
    // session before it loads, and must not be pressed again.
    bool pressLeadsTo(const QString &id, const QString &part)
    {
        const auto isTaken = [this] {
            return !ends.isEmpty() || screen->page()->isLoading() || valueOf("window.isPressed") == "true";
        };
        for (int attempt = 0; attempt < 10; ++attempt) {
            // presses() resets isPressed and the ended loads, so an attempt is judged by itself.
            // Once a press is taken there is no further one, even if the page then fails to
            // arrive.
            if (!presses(id)) return false;
            if (QTest::qWaitFor(isTaken, 1'000)) return arrivesAt(part);
        }
        return false;
    }
    bool goesBackTo(const QString &part)
    {
        ends.clear();
        return phone.tap("back") && arrivesAt(part);
    }
    bool isClosed()
    {
        return Phone::waitFor([&] { return !screen; });
    }
    bool wasSentTheCredential(const QString &function) const
    {
        // Looks at the latest request and needs at least one, since last() must not be called on
        // an empty list.
        return !platform.requests(function).last().header("ApplicationContext").isEmpty();
    }

    NavigationController *navigation = new NavigationController(elsewhere("首页"));
    // Declared after navigation, which it is built from: members are initialised in this order.
    Phone phone{navigation};
    QPointer<WebScreen> screen;
    QList<LoadEnd> ends;
    NotingBox *box = nullptr;
    SharingDoors::Chosen choose;
};
