#pragma once

#include <core/web/rules/AddressRule.h>

class SessionHandOver;

// What the landing page does for the addresses of shop and download pages.
struct LandingActions
{
    using With = std::function<void(const QString &)>;

    With allowed;         // the main frame goes to this address
    With allowedDownload; // the same, and it is an app's download page
    With load;
    With contactOwner; // of the app with this id
    // Passes while the login form is not to be offered.
    AddressTest loginIsDeclined = !AddressTest();
};

// The landing page's address check, behind the commands of the red envelopes.
QList<AddressRule> landingRules(SessionHandOver &handOver, const LandingActions &actions);
