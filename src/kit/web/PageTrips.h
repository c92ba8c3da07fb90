#pragma once

#include "PageNavigation.h"

#include <QUrl>

// A navigation, with what the app sends along.
struct PageTrip
{
    PageNavigation navigation;
    HttpHeaders headers;
    bool isRequest = false; // it began as the app's PageRequest
    bool isRedirection = false;
    bool granted = false;      // the rules have been asked already
    bool isRenewed = false;    // it goes again with a renewed credential
    bool replacesPage = false; // the page that is shown leaves no step in the history
    QString step = {};         // the app's command that leads there through the history
};

// Finds out who is behind a navigation. The web view tells little more than its address; but the app knows
// what it has asked for, and a script in the page announces what the page asks for. What neither claims is a
// redirection if the web view says so while a request is under way, and else nobody's.
class PageTrips
{
public:
    // The app is about to give the web view this address, or to ask it for a reload or a step.
    void expect(const PageTrip &trip);
    void expectStep(const QString &command) { m_step = command; }
    bool expectsOne() const { return m_expected.has_value(); }
    void announce(const PageNavigation &navigation) { m_announced = navigation; }

    // Takes what the web view says. `typed` is its mark on the addresses that the app gives it, `redirected`
    // that on redirections, and on steps of a page that leave none in the history.
    PageTrip identify(const PageNavigation &reported, bool typed, bool redirected);
    // The main frame's request is under way, until it has its answer or something else begins.
    void begin(const PageTrip &trip) { m_underWay = trip; }
    void end() { m_underWay.reset(); }

private:
    PageTrip redirection(const PageNavigation &reported) const;

    std::optional<PageTrip> m_expected;
    std::optional<PageTrip> m_underWay;
    std::optional<PageNavigation> m_announced;
    QString m_step;
};
