#include "AddressRule.h"

#include "OwnPages.h"

namespace {

bool mayAsk(AddressRule::Who who, const PageNavigation &navigation)
{
    switch (who) {
    case AddressRule::Who::Anybody:
        return true;
    case AddressRule::Who::MainFrame:
        return navigation.mainFrame && navigation.asker != PageNavigation::Asker::Unknown;
    case AddressRule::Who::OwnPageOrApp:
        return OwnPages::asks(navigation) || OwnPages::appAsks(navigation);
    case AddressRule::Who::OwnPage:
        return OwnPages::asks(navigation);
    }
    return false;
}

} // namespace

AddressDecision AddressDecision::of(const QList<AddressRule> &rules, const PageNavigation &navigation)
{
    AddressDecision decision;
    for (qsizetype place = 0; place < rules.size(); ++place) {
        const AddressRule &rule = rules[place];
        if (!rule.test(navigation)) continue;
        const bool mayAct = mayAsk(rule.who, navigation);
        if (mayAct && rule.action) decision.acting += place;
        decision.verdict = mayAct ? rule.verdict : rule.forOthers;
        if (decision.verdict != AddressRule::Verdict::Undecided) break;
    }
    return decision;
}
