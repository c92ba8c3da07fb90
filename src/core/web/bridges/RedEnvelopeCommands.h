#pragma once

#include <QColor>
#include <QVariantMap>
#include <core/sharing/AppShareObject.h>
#include <core/web/rules/AddressRule.h>

class ViewController;
class WebScreen;

// The three commands of the red envelopes' pages: log in, look at the coins, share an envelope. They only
// open screens, so any page may give them, with any scheme.
namespace RedEnvelopeCommands {

struct Manner
{
    QColor color;                                      // of the coin screens
    std::function<void(const AppShareObject &)> share; // opens the screen's share panel
    bool leavesAnimated = true;                        // when the login form takes the screen's place
    bool namesTheUser = false; // the coin screens get the current user's name and photo
};

QList<AddressRule> rules(WebScreen *screen, const Manner &manner);

// The envelope that a share command names; none when it has fewer than three values, or one shorter than its
// name.
std::optional<AppShareObject> sharedEnvelope(const QString &address);
// With which these pages open the coins' home screen.
QVariantMap coinParameters(bool namesTheUser);
QVariantMap coinParameters(const QString &userName, const QString &photo);
// Pushes it, unless another screen lies over this one already.
void openCoins(ViewController *screen, const QVariantMap &parameters, const QColor &color);

} // namespace RedEnvelopeCommands
