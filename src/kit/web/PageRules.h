#pragma once

#include "PageNavigation.h"

#include <QPointer>

// Decides where a page may go: the app's rules first, then what holds for every page.
class PageRules
{
public:
    enum class Verdict { Undecided, Allow, Refuse };
    using Rule = std::function<Verdict(const PageNavigation &)>;

    // From a page that is being left nothing leads anywhere, however it asks.
    explicit PageRules(std::function<bool()> isLeaving) : m_isLeaving(std::move(isLeaving)) {}

    void add(QObject *context, Rule rule);
    bool allow(const PageNavigation &navigation);
    // What they are being asked about: a load that a rule begins now goes on for its asker.
    const std::optional<PageNavigation> &asked() const { return m_asked; }

    // A page leads out to a download or a call once; after that, each takes a press of the reader's.
    void giveWayOut() { m_hasWayOut = true; }
    bool takeWayOut() { return !m_isLeaving() && std::exchange(m_hasWayOut, false); }

private:
    Verdict verdict(const PageNavigation &navigation);

    std::function<bool()> m_isLeaving;
    QList<std::pair<QPointer<QObject>, Rule>> m_rules;
    std::optional<PageNavigation> m_asked;
    bool m_hasWayOut = true;
};
