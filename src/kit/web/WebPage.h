#pragma once

#include "GivenText.h"
#include "PageQuestions.h"
#include "PageRules.h"
#include "PageScripts.h"
#include "PageTrips.h"

#include <QHash>
#include <functional>
#include <kit/Clock.h>
#include <kit/screens/Viewable.h>

// A web page as a value: it is made, given an address or a text, lent to a screen and taken back. The web
// view comes into being when a screen first shows it, and moves with it. Tests run it without any web view.
class WebPage : public Viewable
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Pages are made in C++")
    Q_PROPERTY(QString title READ title NOTIFY titleChanged)
    Q_PROPERTY(bool loading READ isLoading NOTIFY loadingChanged)
    Q_PROPERTY(int progress READ progress NOTIFY progressChanged)
    Q_PROPERTY(bool canGoBack READ canGoBack NOTIFY historyChanged)
    Q_PROPERTY(bool canGoForward READ canGoForward NOTIFY historyChanged)
    Q_PROPERTY(double scrollOffset READ scrollOffset NOTIFY scrollOffsetChanged)
    Q_PROPERTY(PageQuestions *questions READ questions CONSTANT)
    Q_PROPERTY(PageScripts *scripts READ scripts CONSTANT)
public:
    using Navigation = PageNavigation;
    using Kind = Navigation::Kind;
    using Asker = Navigation::Asker;
    using Verdict = PageRules::Verdict;
    using Rule = PageRules::Rule;
    using Answer = PageScripts::Answer;

    explicit WebPage(QObject *parent = nullptr);
    ~WebPage() override;

    void load(const PageRequest &request);
    // The headers go with the first request only.
    void load(const QString &address, const HttpHeaders &headers = {});
    // Begins with a POST request; the page is its answer.
    void post(const QString &address, const QByteArray &body, const HttpHeaders &headers = {});
    // Repeats the last load, for whoever asked for it: a page that never arrived has nothing to reload.
    void loadAgain();
    // The text may be of any length; links in it are relative to the base address.
    void loadText(const QString &html, const QString &baseAddress = {});
    // Turns white, for whoever is lent the page next. A web view that a script keeps busy never does: it is
    // given up, its process ends with it, and what was loaded since goes into a new one.
    void makeRoom();
    void reload();
    void stop();
    // For a reader who has gone: the present page turns white until the caller loads another, and from that
    // one on, no step leads back past it.
    void forgetPages();
    void goBack() { step(u"goBack"_s); }
    void goForward() { step(u"goForward"_s); }
    void scrollToTop() { runScript(u"window.scrollTo(0, 0)"_s); }

    // Rules are asked in their order about everything but the texts given to loadText; the first that decides
    // counts. Afterwards http, https and the page's own data are allowed, a tapped mail address goes to the
    // system, everything else is refused.
    void addRule(QObject *context, Rule rule) { m_rules.add(context, std::move(rule)); }
    // Asks them, as the web view does.
    bool allows(const Navigation &navigation) { return m_rules.allow(navigation); }
    // Every request of the main frame to this origin carries what the function then gives: links, forms and
    // reloads too. Never a redirection to another.
    void setHeadersFor(const QString &origin, std::function<HttpHeaders()> headers);
    // Runs in every document from the next one on, before its own scripts.
    void addStartScript(const QString &script) { m_scripts->addStartScript(script); }
    // The answer comes later, and never to a context that is gone. Before the first page there is nothing to
    // run a script in: it waits.
    void runScript(const QString &script, QObject *context = nullptr, Answer answer = {})
    {
        m_scripts->run(script, context, std::move(answer));
    }
    // Whether the document on display has nothing to read or to see.
    void findOutWhetherBlank(QObject *context, std::function<void(bool)> told);
    // Tests answer scripts themselves.
    void answerScriptsWith(std::function<QVariant(const QString &)> answerer)
    {
        m_scripts->answerWith(std::move(answerer));
    }

    QString address() const { return m_address; }
    QString html() const { return m_text.html(); }
    // Empty when the page has none.
    QString title() const { return m_title; }
    bool isLoading() const { return m_loading; }
    int progress() const { return m_progress; }
    bool canGoBack() const { return m_canGoBack && !m_forgetsHistory; }
    bool canGoForward() const { return m_canGoForward; }
    // How far the page is scrolled down, in points.
    double scrollOffset() const { return m_scrollOffset; }

    // From makeRoom() until the page is white: nothing counts that the document before still says or wants.
    Q_INVOKABLE bool isLeaving() const { return !m_whiteTicket.isEmpty(); }

    // What the web view reports. It is busy when another load has begun since.
    Q_INVOKABLE void ready();
    Q_INVOKABLE bool navigates(const QUrl &address, NavigationKind::Kind kind, bool mainFrame, bool typed,
                               bool redirected);
    Q_INVOKABLE void opensWindow(const QUrl &address, bool tapped);
    Q_INVOKABLE void started();
    Q_INVOKABLE void stopped(const QUrl &address = {}, bool busy = false);
    Q_INVOKABLE void ended(bool succeeded, const QString &address, int error = 0, bool busy = false);
    Q_INVOKABLE void scrolled(double offset);
    Q_INVOKABLE void report(int progress, const QString &title, const QUrl &address, bool canGoBack,
                            bool canGoForward);
    Q_INVOKABLE void said(const QString &consoleLine);
    // Whether the page has led out to it. A download may be another page's: only its address tells.
    Q_INVOKABLE bool takesDownload(const QUrl &address);

Q_SIGNALS:
    void titleChanged();
    void loadingChanged();
    void progressChanged();
    void historyChanged();
    void scrollOffsetChanged();
    void pagesForgotten();
    void loadStarted();
    // The page's text is there and answers scripts; its pictures may still be on their way.
    void parsed();
    // Failed also when it was stopped, or led to something that is no page.
    void loadFinished(bool succeeded);
    // Follows it, with the reason. A link that a rule refuses is no load, and ends none.
    void loadEnded(const LoadEnd &end);

    // To the web view.
    void addressWanted(const QString &address);
    void textWanted(const QString &html, const QString &baseAddress);
    void command(const QString &name);

protected:
    void itemWanted() override;
    void itemMade() override;

private:
    // How far the main frame's latest trip has come, once it has set out. While the app's next request is
    // held, this is still the way of the page before.
    struct Way
    {
        bool hasArrived = false; // the document is there, though its pictures may still be coming
        bool isStopped = false;  // by the app, before that or after it
        QString goal;            // where it leads; "data:" for a text of the app's
        QString comesYet; // the web view tells of no end at this address, but its document is about to arrive
    };
    // The web view reports a refused navigation as a load that has stopped. What its next such report is
    // about:
    enum class NextStop {
        Load,     // a load
        Refusal,  // what was refused, or has timed out
        LostLoad, // what was refused, and with it the web view has dropped a load of the app's
    };

    PageQuestions *questions() const { return m_questions; }
    PageScripts *scripts() const { return m_scripts; }
    void leave();
    void turnedWhite();
    void giveUpView();
    void giveUpPage();
    void tellOfGivenUp();
    void rest();
    void request(const PageRequest &request, const Navigation &cause);
    void waitForSession();
    void sendPost();
    void showWhenPossible();
    void show();
    void step(const QString &name);
    void soon(std::function<void()> action);

    // WebPageNavigations.cpp
    PageTrip withHeaders(PageTrip trip) const;
    bool setOut(const PageTrip &trip, bool redirected);
    bool mayReplaceWaiting(const Navigation &navigation);
    bool isUnderWay() const;
    bool hasNext() const { return m_held || m_trips.expectsOne(); }
    void goAfresh(PageTrip trip);
    bool saysTooMuch(qsizetype length);
    void heard(const PageText::Word &word);
    void answerBegan();
    bool renewsSession(int status);
    void finishWithError(const QString &place);
    void timedOut();
    void finishLoad(const LoadEnd &end);

    QPointer<QQuickItem> m_restingPlace;
    PageRules m_rules{[this] { return isLeaving(); }};
    PageScripts *m_scripts;
    PageQuestions *m_questions;
    QHash<QString, std::function<HttpHeaders()>> m_originHeaders;

    PageRequest m_request;
    // It waits for the credential, or is a POST that waits for its answer. Also after forgetPages, until the
    // next load: nothing of the former reader's may arrive. And after a page that was given up.
    bool m_held = false;
    GivenText m_text;
    int m_loads = 0; // what was put off is dropped when the next one begins
    PageTrip m_trip; // the main frame's latest
    PageTrips m_trips;
    // The main frame's request may have headers with it that are for this address. No report empties it, for
    // reports come late; only the next request does, or a refusal.
    QUrl m_headersFor;
    Way m_way;
    QUrl m_frameGoal; // where one of the page's frames was last allowed to go
    NextStop m_nextStop = NextStop::Load;
    ClockTimer m_patience;
    ClockTimer m_leaving;  // how long the web view has to turn white
    QString m_whiteTicket; // says that the page is white; none when nobody waits for that
    qint64 m_said = 0;     // characters on the console
    qint64 m_saidSince = 0;
    bool m_tellsOfGivenUp = false;

    QString m_page; // the document that is shown now
    QString m_address;
    QString m_title;
    double m_scrollOffset = 0;
    int m_progress = 0;
    bool m_ready = false;
    bool m_loading = false;
    bool m_forgetsHistory = false;
    bool m_canGoBack = false;
    bool m_canGoForward = false;
};
