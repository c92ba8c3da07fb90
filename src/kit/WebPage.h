#pragma once

#include "Viewable.h"

#include <QHash>
#include <QVariant>
#include <functional>

// A web page as a value: it is made, given an address or a text, lent to a screen and taken back. The web view
// comes into being when a screen first shows it, and moves with it. Tests run it without any web view.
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
public:
    enum class Kind { Link, Form, BackForward, Reload, FormAgain, Other };
    struct Navigation
    {
        QString address; // as the page wrote it
        Kind kind = Kind::Link;
        bool mainFrame = true;
    };
    enum class Verdict { Undecided, Allow, Refuse };
    using Rule = std::function<Verdict(const Navigation &)>;
    using Answer = std::function<void(const QVariant &)>;

    explicit WebPage(QObject *parent = nullptr);

    void load(const QString &address);
    // The text may be of any length; links in it are relative to the base address.
    void loadText(const QString &html, const QString &baseAddress = {});
    void reload() { Q_EMIT command(QStringLiteral("reload")); }
    void stop() { Q_EMIT command(QStringLiteral("stop")); }
    void goBack() { Q_EMIT command(QStringLiteral("goBack")); }
    void goForward() { Q_EMIT command(QStringLiteral("goForward")); }

    // Rules are asked in their order; the first that decides counts. Afterwards http, https and texts of the app's
    // own are allowed, mail addresses go to the system, everything else is refused.
    void addRule(QObject *context, Rule rule);
    // Runs in every document before its own scripts.
    void addStartScript(const QString &script);
    // The answer comes later, and never to a context that is gone.
    void runScript(const QString &script, QObject *context = nullptr, Answer answer = {});
    // Tests answer scripts themselves.
    void answerScriptsWith(std::function<QVariant(const QString &)> answerer) { m_answerer = std::move(answerer); }

    QString address() const { return m_address; }
    QString html() const { return m_html; }
    QString title() const { return m_title; }
    bool isLoading() const { return m_loading; }
    int progress() const { return m_progress; }
    bool canGoBack() const { return m_canGoBack; }
    bool canGoForward() const { return m_canGoForward; }

    // What the web view reports.
    Q_INVOKABLE bool allows(const QString &address, int kind, bool mainFrame);
    Q_INVOKABLE void report(bool loading, int progress, const QString &title, bool canGoBack, bool canGoForward);
    Q_INVOKABLE void ended(bool succeeded, const QString &address);
    Q_INVOKABLE void answered(int number, const QVariant &value);
    Q_INVOKABLE void said(const QString &consoleLine);
    Q_INVOKABLE void ready();
    Q_INVOKABLE QString startScripts() const;

Q_SIGNALS:
    void titleChanged();
    void loadingChanged();
    void progressChanged();
    void historyChanged();
    void loadStarted();
    void loadFinished(bool succeeded);

    // To the web view.
    void addressWanted(const QString &address);
    void textWanted(const QString &html, const QString &baseAddress);
    void scriptWanted(int number, const QString &script);
    void command(const QString &name);

private:
    struct Waiting
    {
        QPointer<QObject> context;
        bool hasContext;
        Answer answer;
    };
    Verdict verdict(const Navigation &navigation) const;
    void writeText();

    QList<std::pair<QPointer<QObject>, Rule>> m_rules;
    QStringList m_startScripts;
    QHash<int, Waiting> m_waiting;
    QList<std::pair<int, QString>> m_early; // scripts asked for before there was a web view
    std::function<QVariant(const QString &)> m_answerer;
    int m_scripts = 0;
    QString m_address;
    QString m_html;
    QString m_base;
    QString m_title;
    QString m_longText; // still to be written into the empty page
    QString m_signature;
    int m_progress = 0;
    bool m_ready = false;
    bool m_loading = false;
    bool m_canGoBack = false;
    bool m_canGoForward = false;
};
