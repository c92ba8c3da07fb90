/*
 * Goes through a screen's rules in order until one gives a verdict, and notes which actions are
 * due without running them; the caller does that afterwards.
 */
#include "AddressRule.h"

#include "OwnPages.h"

bool AddressRule::mayAsk(Who who, const PageNavigation &navigation)
{
    switch (who) {
    case Who::Anybody:
        return true;
    case Who::MainFrame:
        return navigation.mainFrame && navigation.asker != PageNavigation::Asker::Unknown;
    case Who::OwnPageOrApp:
        return OwnPages::asks(navigation) || OwnPages::appAsks(navigation);
    case Who::OwnPage:
        return OwnPages::asks(navigation);
    }
    return false;
}

AddressDecision AddressDecision::of(const QList<AddressRule> &rules, const PageNavigation &navigation)
{
    AddressDecision decision;
    for (qsizetype place = 0; place < rules.size(); ++place) {
        const AddressRule &rule = rules[place];
        if (!rule.test(navigation)) continue;
        const bool mayAct = AddressRule::mayAsk(rule.who, navigation);
        // Noted even when the verdict is Undecided: if rules 0 (Undecided) and 1 (Refuse) both
        // pass, acting is {0, 1} and rule 2 is not tested.
        if (mayAct && rule.action) decision.acting += place;
        decision.verdict = mayAct ? rule.verdict : rule.forOthers;
        if (decision.verdict != AddressRule::Verdict::Undecided) break;
    }
    return decision;
}
