#pragma once

#include "AddressTest.h"

#include <kit/web/WebPage.h>

// One row of a screen's address bridge.
struct AddressRule
{
    using Verdict = WebPage::Verdict; // Undecided goes on with the next rule
    enum class Who {
        Anybody,
        MainFrame,    // of any page, or the app
        OwnPageOrApp, // for what does no harm when a stranger has chosen the address that the app opens
        OwnPage,
    };

    static bool mayAsk(Who who, const PageNavigation &navigation);

    AddressTest test;
    Who who = Who::Anybody;
    std::function<void(const PageNavigation &)> action = {};
    Verdict verdict = Verdict::Refuse;
    Verdict forOthers = Verdict::Refuse; // when the test passes but somebody else asks; nothing is done then
};

// What a list of rules makes of a navigation. Deciding does nothing.
struct AddressDecision
{
    static AddressDecision of(const QList<AddressRule> &rules, const PageNavigation &navigation);

    AddressRule::Verdict verdict = AddressRule::Verdict::Undecided;
    QList<qsizetype> acting; // the places of the rules whose actions are due, in order
};
