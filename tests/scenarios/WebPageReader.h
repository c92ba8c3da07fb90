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
    // Two frames later a tap finds the link where it is painted.
    bool follows(const QString &id)
    {
        const QString link = u"document.getElementById('%1')"_s.arg(id);
        if (!(*this)->holds(pageName)) return false;
        if (!Phone::waitFor([&] { return ask("document.readyState == 'complete' && !!" + link).toBool(); }))
            return false;
        ask(link + ".scrollIntoView({block: 'center'}); window.painted = false;"
                   "requestAnimationFrame(() => requestAnimationFrame(() => painted = true))");
        if (!Phone::waitFor([&] { return ask("painted").toBool(); })) return false;
        const QVariantList middle =
            ask("(box => [box.x + box.width / 2, box.y + box.height / 2])(" + link + ".getClientRects()[0])")
                .toList();
        const QPointF place(middle.value(0).toDouble(), middle.value(1).toDouble());
        QTest::mouseClick((*this)->view(), Qt::LeftButton, {},
                          (*this)->item(pageName)->mapToScene(place).toPoint());
        return true;
    }

    QString pageName = u"landing page"_s;
};
