#include "LandingRules.h"

#include "LandingAddresses.h"

#include <QRegularExpression>
#include <core/web/bridges/SessionHandOver.h>
#include <kit/network/WebAddress.h>

namespace {

using Who = AddressRule::Who;
using Verdict = AddressRule::Verdict;

AddressTest isWebAddress()
{
    return {[](const PageNavigation &navigation) { return WebAddress::isWeb(QUrl(navigation.address)); }};
}

// The web view writes a "%" that begins no escape as "%25", so only the bytes can be wrong in what it
// reports.
bool decodesAsText(const QString &value)
{
    static const QRegularExpression brokenEscape(u"%(?![0-9A-Fa-f]{2})"_s);
    return !value.contains(brokenEscape) && QByteArray::fromPercentEncoding(value.toUtf8()).isValidUtf8();
}

// A query whose last value cannot be read holds no command.
AddressTest hasCommand(std::function<bool(const QString &query)> isIt)
{
    return {[isIt = std::move(isIt)](const PageNavigation &navigation) {
        const QString query = Address::query(navigation.address);
        return decodesAsText(query.section(u'&', -1).section(u'=', -1)) && isIt(query);
    }};
}

bool isPurchase(const QString &query) { return query.section(u'&', 0, 0).section(u'=', -1) == u"goumai"; }

bool isForTheAppAlone(const QString &query)
{
    return query.startsWith(u"type=") && !query.startsWith(u"type=gouwuche");
}

AddressRule goingOn(AddressRule rule)
{
    rule.verdict = rule.forOthers = Verdict::Undecided;
    return rule;
}

auto withAddress(const LandingActions::With &action)
{
    return [action](const PageNavigation &navigation) { action(navigation.address); };
}

// The address that carries a download page behind its "@" is not that page.
QList<AddressRule> downloadRules(const LandingActions &actions)
{
    const AddressTest carries = Address::contains(u"type=downloadAPP"_s);
    const AddressTest isDownloadPage =
        Address::contains(LandingAddresses::inDownloads(u"/AppScanDownload/Index?appId="_s));
    const auto follow = [load = actions.load](const PageNavigation &navigation) {
        const QString carried = Address::after(u"@"_s, navigation.address);
        if (WebAddress::isWeb(QUrl(carried)) && !SessionHandOver::wouldTellAStranger(carried)) load(carried);
    };
    return {{isDownloadPage && isWebAddress() && !carries, Who::MainFrame,
             withAddress(actions.allowedDownload), Verdict::Allow, Verdict::Allow},
            goingOn({carries, Who::MainFrame, follow})};
}

QList<AddressRule> identityRules(SessionHandOver &handOver, const LandingActions &actions)
{
    const auto isList = [](const QString &path) {
        return Address::beginsWith(LandingAddresses::shopHost(), path, Qt::CaseSensitive);
    };
    const AddressTest isOwnList =
        isList(u"/Mobile/MyOrderList?appId="_s) || isList(u"/Mobile/ShoppongCartList?appId="_s);
    const AddressTest namesUser = Address::contains(u"&user="_s);
    const AddressRule loginCheck = handOver.loginCheck();
    const AddressTest needsLogin = loginCheck.test || (isOwnList && !namesUser) || hasCommand(isPurchase);
    return {{actions.loginIsDeclined && needsLogin},
            loginCheck,
            {.test = isOwnList && namesUser, .verdict = Verdict::Allow},
            handOver.reloadWithIdentity(isOwnList)};
}

QList<AddressRule> commandRules(SessionHandOver &handOver, const LandingActions &actions)
{
    const auto contact = [contactOwner = actions.contactOwner](const PageNavigation &navigation) {
        contactOwner(Address::after(u"type=goutong$appId="_s, navigation.address));
    };
    return {{.test = Address::contains(LandingAddresses::inShop(u"/Mobile/ContactAppOwner?type=goutong"_s)),
             .action = contact},
            goingOn(handOver.purchase(hasCommand(isPurchase), SessionHandOver::AfterLogin::GoesOn)),
            {hasCommand(isForTheAppAlone)},
            goingOn({isWebAddress(), Who::MainFrame, withAddress(actions.allowed)})};
}

} // namespace

QList<AddressRule> landingRules(SessionHandOver &handOver, const LandingActions &actions)
{
    return downloadRules(actions) + identityRules(handOver, actions) + commandRules(handOver, actions);
}
