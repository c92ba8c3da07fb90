/*
 * Asks the app's rules in the order they were added and takes the first decision; if none decides,
 * the scheme does. A page being left is refused before any rule is asked.
 */
#include "PageRules.h"

#include <QUrl>
#include <kit/device/OutsideApps.h>

void PageRules::add(QObject *context, Rule rule)
{
    m_rules.removeIf([](const auto &earlier) { return !earlier.first; });
    m_rules.append({context, std::move(rule)});
}

PageRules::Verdict PageRules::verdict(const PageNavigation &navigation)
{
    // Works on a copy, so a rule may add others while it runs.
    const auto rules = m_rules;
    // A rule may start a navigation that comes back here; the outer one is put back afterwards.
    const auto outer = std::exchange(m_asked, navigation);
    Verdict verdict = Verdict::Undecided;
    for (const auto &[context, rule] : rules)
        if (context && verdict == Verdict::Undecided) verdict = rule(navigation);
    m_asked = outer;
    return verdict;
}

// A question whether to call lies over the screen's own buttons, so no script asks again and again.
bool PageRules::allow(const PageNavigation &navigation)
{
    if (m_isLeaving()) return false;
    const bool isCall = navigation.address.startsWith(u"tel:", Qt::CaseInsensitive);
    // Spends the way out even if a rule then refuses the call. Without a rule that allows it,
    // "tel" fails below.
    if (isCall && !takeWayOut()) return false;
    const Verdict decided = verdict(navigation);
    if (decided != Verdict::Undecided) return decided == Verdict::Allow;
    const QString scheme = QUrl(navigation.address).scheme();
    if (scheme == u"mailto" && navigation.tapped) OutsideApps::open(navigation.address);
    static const QStringList own{u"http"_s, u"https"_s, u"about"_s, u"data"_s, u"blob"_s};
    return own.contains(scheme);
}
