#pragma once

#include "GivenText.h"
#include "PageText.h"

#include <QHash>
#include <QObject>
#include <QPointer>
#include <QQmlEngine>
#include <QVariant>
#include <functional>

// The scripts that the app runs in a page: some in each document before its own, some when they are asked
// for.
class PageScripts : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Each page has its own")
    Q_PROPERTY(QString witness READ witness CONSTANT)
public:
    using Answer = std::function<void(const QVariant &)>;

    explicit PageScripts(QObject *parent);

    // What the witness says, if the line is its word.
    std::optional<PageText::Word> word(const QString &consoleLine) const;

    void addStartScript(const QString &script);
    void installStartScripts();
    // They do not run in the placeholder of a long text, but when that is written.
    void holdStartScripts(bool held);
    bool holdsStartScripts() const { return m_holdsStartScripts; }
    void writeText(const GivenText &text);

    void run(const QString &script, QObject *context = nullptr, Answer answer = {});
    void answerWith(std::function<QVariant(const QString &)> answerer) { m_answerer = std::move(answerer); }
    // From now on nothing has to wait for a first page.
    void pageIsThere() { m_hasPage = true; }
    // With the answers that it still owes.
    void pageIsGone();
    bool hasPage() const { return m_hasPage; }
    void runEarly();
    // From the web view.
    Q_INVOKABLE void answered(int number, const QVariant &value);

Q_SIGNALS:
    void startScriptsWanted(const QString &scripts);
    void wanted(int number, const QString &script);
    void writingWanted(const QString &script);

private:
    struct Waiting
    {
        QPointer<QObject> context;
        bool hasContext;
        Answer answer;
    };
    QString witness() const { return PageText::witnessScript(m_signature); }
    QString startScripts() const { return m_startScripts.join(u'\n'); }

    QString m_signature;
    QStringList m_startScripts;
    QHash<int, Waiting> m_waiting;
    QList<std::pair<int, QString>> m_early; // asked for before there was a page
    std::function<QVariant(const QString &)> m_answerer;
    int m_count = 0;
    bool m_hasPage = false;
    bool m_holdsStartScripts = false;
};
