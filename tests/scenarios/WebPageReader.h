#pragma once

#include "AccountStory.h"

#include <kit/web/WebPage.h>

// A reader on a web page, whose links have ids.
struct WebPageReader : AccountStory::Reader
{
    QVariant ask(const QString &script)
    {
        QObject asker;
        std::optional<QVariant> value;
        const QQuickItem *host = (*this)->item(pageName);
        if (!host) return {};
        host->property("controller")
            .value<WebPage *>()
            ->runScript(script, &asker, [&](const QVariant &given) { value = given; });
        return Phone::waitFor([&] { return value.has_value(); }) ? *value : QVariant();
    }
    bool reads(const QString &words)
    {
        return Phone::waitFor([&] {
            return ask("document.readyState == 'complete' ? document.body.innerText : ''")
                .toString()
                .contains(words);
        });
    }
    // Two frames later a tap finds the link where it is painted. A page that another one replaces meanwhile
    // is asked anew.
    bool follows(const QString &id)
    {
        static int taps = 0;
        const QString script = uR"((() => {
            const link = document.getElementById('%1');
            if (document.readyState != 'complete' || !link) return [];
            if (window.tapNumber != %2) {
                [window.tapNumber, window.place] = [%2, []];
                link.scrollIntoView({block: 'center'});
                requestAnimationFrame(() => requestAnimationFrame(() => {
                    const box = link.getClientRects()[0];
                    window.place = [box.x + box.width / 2, box.y + box.height / 2];
                }));
            }
            return window.place;
        })())"_s;
        const QString whereItIs = script.arg(id).arg(++taps);
        QVariantList place;
        const auto isPainted = [&] { return !(place = ask(whereItIs).toList()).isEmpty(); };
        if (!(*this)->holds(pageName) || !Phone::waitFor(isPainted)) return false;
        const QPointF middle(place[0].toDouble(), place[1].toDouble());
        QTest::mouseClick((*this)->view(), Qt::LeftButton, {},
                          (*this)->item(pageName)->mapToScene(middle).toPoint());
        return true;
    }

    QString pageName = u"landing page"_s;
};
