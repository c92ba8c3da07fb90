/*
 * Recognises three commands by the host of the address a page navigates to, and answers them with
 * native screens. rules ties each host to its action; the share command is first parsed by
 * sharedEnvelope and then given to the caller's function, and the coin command opens the coins'
 * home with parameters built from the current user or from stored values. The login and coin
 * commands do nothing unless the screen is on top, so repeated requests do not pile up screens.
 */
#include "RedEnvelopeCommands.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/state/UserControl.h>
#include <core/web/screen/WebScreen.h>
#include <kit/network/WebAddress.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <session/LoginAndRegister.h>

namespace {

// Missing values can arrive as the printed form of a null; these count as empty too, so that no
// one is shown with the name "null".
QString unlessNull(const QString &text)
{
    return text.isEmpty() || text == u"null" || text == u"<null>" || text == u"(null)" ? u""_s : text;
}

} // namespace

namespace RedEnvelopeCommands {

void openCoins(ViewController *screen, const QVariantMap &parameters, const QColor &color)
{
    if (!screen->isOnTop()) return; // a page may ask as often as it likes
    // Held weakly, since the coin screen may call back after the navigation is gone.
    const QPointer navigation = screen->navigationController();
    const auto back = [navigation] {
        if (navigation) navigation->pop();
    };
    navigation->push(CoinDoors::open().coinHome(parameters, color, back));
}

QList<AddressRule> rules(WebScreen *screen, const Manner &manner)
{
    // The needed values are copied into the actions, because the rules live on after the manner
    // passed in.
    const auto logIn = [screen, animated = manner.leavesAnimated](const PageNavigation &) {
        if (!screen->isOnTop()) return;
        AccountDoors::open().login(nullptr);
        screen->leave(animated);
    };
    const auto coins = [screen, manner](const PageNavigation &) {
        openCoins(screen, coinParameters(manner.namesTheUser), manner.color);
    };
    const auto share = [open = manner.share](const PageNavigation &navigation) {
        // A malformed command is dropped without a word to the page.
        if (const auto envelope = sharedEnvelope(navigation.address)) open(*envelope);
    };
    return {{.test = Address::hasHost(u"redbonusrequestlogin"_s), .action = logIn},
            {.test = Address::hasHost(u"redbonuscheckgoldcoin"_s), .action = coins},
            {.test = Address::hasHost(u"redbonusshownshare"_s), .action = share}};
}

// The values are read by their places, each behind a name of known length; only the text is decoded.
std::optional<AppShareObject> sharedEnvelope(const QString &address)
{
    const QStringList items = Address::query(address).split(u'&');
    constexpr qsizetype iconName = "shareIcon="_L1.size(), textName = "sharecont="_L1.size(),
                        linkName = "shareurl="_L1.size();
    // Checked before any cutting. A value exactly as long as its name passes and gives an empty
    // text.
    if (items.size() < 3 || items[0].size() < iconName || items[1].size() < textName ||
        items[2].size() < linkName)
        return {};
    const QString icon = items[0].mid(iconName);
    // Decoded only after the split, so an encoded & within the text stays part of it and does not
    // shift the later places.
    const QString text = QUrl::fromPercentEncoding(items[1].mid(textName).toUtf8());
    // The text follows the app's display name: name "App" and text "Hi" give "#App#Hi". An icon
    // that is no web address is left empty, and the link is passed on as it came.
    return AppShareObject{.shareContent = u"#%1#%2"_s.arg(Bundle::infoText(Bundle::displayName), text),
                          .shareTopic = u"红包分享"_s,
                          .shareGotoUrl = items[2].mid(linkName),
                          .shareIcon = WebAddress::isWeb(QUrl(icon)) ? icon : QString()};
}

QVariantMap coinParameters(bool namesTheUser)
{
    const auto user = namesTheUser ? UserControl::currentUserMessage() : std::nullopt;
    // Without a current user, or when the screen does not name one, the name and photo last stored
    // are used.
    if (user) return coinParameters(user->userName, user->userHeadUrl);
    const UserDefaults &kept = UserDefaults::standard();
    return coinParameters(kept.text(u"changenewName"_s), kept.text(u"userHeaderUrl"_s));
}

QVariantMap coinParameters(const QString &userName, const QString &photo)
{
    // The id comes from the session in either case; only name and photo depend on the source.
    return {{u"UserID"_s, session()->getUserID()},
            {u"FaceStyle"_s, u"green"_s},
            {u"Animated"_s, u"1"_s},
            {u"ZVGold-BtnImageName"_s, u"32044-custom"_s},
            {u"ZVGold-SmallBox"_s, u"t4"_s},
            {u"ZVLogin-FaceStyle"_s, u"YES"_s},
            {u"UserName"_s, unlessNull(userName)},
            {u"HeadImageURL"_s, unlessNull(photo)}};
}

} // namespace RedEnvelopeCommands
