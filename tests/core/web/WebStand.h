/*
 * Runs one small web server under two host names and shows it in a web screen, so that a test can
 * compare what the shop is granted with what a stranger is. The constructor enters the server as
 * the shop host in the endpoint list, from which rules can then be built. Call show() first, with
 * witness() among the rules if asksFor() or triggers() is used: these wait for what the witness
 * noted, not for a page to load.
 */
#pragma once

#include "../../kit/Peer.h"
#include "../../session/SessionStand.h"
#include "Elsewhere.h"
#include "Phone.h"

#include <core/doors/Doors.h>
#include <core/web/screen/WebScreen.h>
#include <kit/screens/NavigationController.h>

// A web screen over a home, with a session, a shop host that the configuration names and a site that it does
// not.
class WebStand : public SessionStand
{
public:
    WebStand()
    {
        QVariantMap hosts = Endpoints::propertyList("ipFile.plist");
        // own() carries the port the server listens on, so the entry is computed here.
        hosts["api_host_wrc"] = QUrl(own()).authority();
        Endpoints::replaceList("ipFile.plist", hosts);
        Doors::closeAll();
        QObject::connect(screen->page(), &WebPage::loadEnded, this,
                         [this](const LoadEnd &end) { ends += end; });
    }

    QString own(const QString &path = {}) const { return site.address(path, "shop.localhost"); }
    QString foreign(const QString &path = {}) const { return site.address(path, "partner.localhost"); }

    void show(WebDescription description)
    {
        // Described before it is pushed, so the rules are in place when the screen appears.
        screen->describe(std::move(description));
        navigation->push(screen, false);
    }
    bool arrivesAt(const QString &address)
    {
        const auto isThere = [&] {
            return !ends.isEmpty() && ends.last().succeeded() && ends.last().address == address &&
                   !screen->page()->isLoading();
        };
        return Phone::waitFor(isThere);
    }
    bool opens(const QString &address)
    {
        ends.clear();
        screen->load({address});
        return arrivesAt(address);
    }
    QVariant valueOf(const QString &script)
    {
        std::optional<QVariant> value;
        QObject waiting;
        screen->page()->runScript(script, &waiting, [&](const QVariant &given) { value = given; });
        return Phone::waitFor([&] { return value.has_value(); }) ? *value : u"no answer"_s;
    }
    // The page asks for the address; answers when the rules have had it.
    bool asksFor(const QString &address)
    {
        return triggers(u"location.assign('%1')"_s.arg(address), address);
    }
    bool triggers(const QString &script, const QString &address)
    {
        // Emptied first, so an address noted earlier cannot answer for this script.
        asked.clear();
        screen->page()->runScript(script);
        return Phone::waitFor([&] { return asked.contains(address); });
    }
    // To stand first among a screen's rules.
    AddressRule witness()
    {
        // Undecided passes the wish on, so noting it changes nothing for the rules behind.
        return {.action = [this](const PageNavigation &wish) { asked += wish.address; },
                .verdict = AddressRule::Verdict::Undecided};
    }
    QList<QByteArray> requestsWith(const QByteArray &text) const
    {
        QList<QByteArray> found = site.requests();
        found.removeIf([&](const QByteArray &request) { return !request.contains(text); });
        return found;
    }

    bool isBroken = false, isSilent = false;
    Peer site{[this](const QByteArray &request) {
        // The flags are read per request, so a test can flip them between loads. A broken page
        // promises nine gzipped bytes and brings an empty body; the favicon is spared.
        if (isBroken && !request.contains("/favicon"))
            return Peer::page("", "Content-Encoding: gzip\r\nContent-Length: 9\r\n");
        if (isSilent || request.contains("GET /slow")) return Peer::silence();
        if (request.contains("GET /ill")) return Peer::page("", {}, "500 Internal Server Error");
        if (request.contains("GET /unfinished")) return Peer::page("<p>一页<img src=/slow>");
        if (request.contains("GET /talks"))
            return Peer::page(
                "<script>GiveIsoShare = () => '{\"OrderId\":7}'</script><script src=/slow></script>");
        // The second word of "GET /go?X HTTP/1.1" is "/go?X", and mid(4) leaves X as the target.
        if (request.contains("GET /go?")) return Peer::redirection(request.split(' ')[1].mid(4));
        // The two functions put what they are given into localStorage, where a test can read what
        // the app handed over.
        return Peer::page("<p>一页<script>function setUserId(id) { localStorage.user = id }"
                          "function setSessionId(id) { localStorage.session = id }</script>");
    }};
    QList<LoadEnd> ends;
    QStringList asked;
    NavigationController *navigation = new NavigationController(elsewhere("首页"));
    QPointer<WebScreen> screen = new WebScreen("网页");
    Phone phone{navigation};
};
