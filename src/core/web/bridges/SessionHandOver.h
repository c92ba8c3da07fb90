#pragma once

#include <QObject>
#include <core/web/rules/AddressRule.h>

class WebScreen;

// Tells the platform's pages who the reader is. Only an own page may ask, or the app with the address that it
// opens; only an own page is told; and a visitor logs in first, after which the page goes on. The screen
// keeps it as a member, and puts the rules that it wants among its own.
class SessionHandOver : public QObject
{
    Q_OBJECT
public:
    enum class AfterLogin { GoesOn, Stays };
    enum class Gives { UserAndSession, UserAlone };

    // The prefix stands before the shop's host, and before the one that a login check names.
    explicit SessionHandOver(WebScreen *screen, const QString &hostPrefix = {});

    // "…/mobile/vcheckuserlogin?callback=HOST/PATH" loads that address with user and session. Without one,
    // whoever logs in stays on the page.
    AddressRule loginCheck();
    // An address that passes is loaded with user, session and the mark behind it. The test must not pass
    // again then.
    AddressRule reloadWithIdentity(const AddressTest &test, const QString &mark = {});
    // An address that passes and begins its query with "…=goumai" gives the shop's page user and session, and
    // is then loaded without its query.
    AddressRule purchase(const AddressTest &test, AfterLogin afterLogin, Gives gives = Gives::UserAndSession);
    // The actions of these rules, for a bridge with a table of its own.
    void checkLogin(const QString &address);
    void open(const QString &address, const QString &mark = {});
    void buy(const PageNavigation &navigation, AfterLogin afterLogin, Gives gives);
    // From now on a login leads nowhere.
    void ignoreLogins() { m_ignoresLogins = true; }

    // Calls functions of the page on display, each with one text, provided that it is an own page. `done`
    // follows then.
    void call(const QList<std::pair<QString, QString>> &calls, std::function<void()> done = {});
    // The address with parameters that tell of the reader at the end of its query; a null text when that is
    // no address of an own page.
    static QString extended(const QString &address, const QString &parameters);
    // The same with "&user=…&sessionId=…" and the mark.
    static QString withIdentity(const QString &address, const QString &mark = {});
    // With the user alone.
    static QString withUser(const QString &address);
    // Who loads the end of an address as an address of its own asks this first: the session may stand there.
    static bool wouldTellAStranger(const QString &address);

Q_SIGNALS:
    // The login form that a rule has opened was left by its back button.
    void loginLeft();

private:
    void showLogin();
    void resume();

    WebScreen *m_screen;
    QString m_hostPrefix;
    QString m_pending, m_pendingMark; // stay: every later login goes on to it again
    bool m_ignoresLogins = false;
};
