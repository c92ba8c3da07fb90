#pragma once

#include "Phone.h"

#include <QTest>
#include <kit/web/WebPage.h>

// Reads and taps the web page of the article that a phone shows. Things are named by CSS selectors.
class PageReader
{
public:
    static constexpr int patience = 30'000; // for the longest things, on a busy machine

    explicit PageReader(Phone *phone) : m_phone(phone) {}

    // Waits until the page is measured and the screen has come to rest.
    bool stands() const
    {
        const auto measured = [&] { return page() && page()->property("stands").toBool(); };
        return Phone::waitFor(measured) && m_phone->holds("article");
    }
    QVariant ask(const QString &script) const
    {
        if (!page()) return {};
        QObject asker;
        std::optional<QVariant> value;
        auto *web = page()->property("contentWebView").value<WebPage *>();
        web->runScript(script, &asker, [&](const QVariant &answer) { value = answer; });
        return Phone::waitFor([&] { return value.has_value(); }) ? *value : QVariant();
    }
    QVariant ask(const QString &selector, const QString &member) const
    {
        return ask(u"document.querySelector(`%1`).%2"_s.arg(selector, member));
    }
    // Where the middle of a thing is on the screen.
    QPoint place(const QString &selector) const
    {
        const QVariantList middle = ask(u"(box => [box.x + box.width / 2, box.y + box.height / 2])"
                                        "(document.querySelector(`%1`).getClientRects()[0])"_s.arg(selector))
                                        .toList();
        return window()->mapToScene({middle.value(0).toDouble(), middle.value(1).toDouble()}).toPoint();
    }
    double offset() const { return m_phone->item("article")->property("contentY").toDouble(); }
    // Waits until the page shows what belongs there.
    bool scrollTo(double offset) const
    {
        QQuickItem *scroll = m_phone->item("article");
        const double last = scroll->property("contentHeight").toDouble() - scroll->height();
        scroll->setProperty("contentY", qRound(qMax(0.0, qMin(offset, last))));
        return hasFollowed();
    }
    bool hasFollowed() const
    {
        if (!page()) return false;
        // Two frames later taps find things where they are painted.
        ask("window.painted = 0; requestAnimationFrame(() => requestAnimationFrame(() => painted = 2))");
        return Phone::waitFor([&] {
            const bool moving = m_phone->item("article")->property("moving").toBool();
            return !moving && ask("painted == 2 ? scrollY : -9").toInt() == qRound(window()->y());
        });
    }
    bool tap(const QString &selector) const
    {
        if (!stands() || !hasFollowed() || !scrollTo(offset() + place(selector).y() - 250)) return false;
        QTest::mouseClick(m_phone->view(), Qt::LeftButton, {}, place(selector));
        return true;
    }

private:
    QQuickItem *window() const { return m_phone->item("article")->findChild<QQuickItem *>("article page"); }
    // None while no article is seen.
    QObject *page() const
    {
        const QQuickItem *scroll = m_phone->item("article");
        return scroll ? scroll->parentItem()->property("page").value<QObject *>() : nullptr;
    }

    Phone *m_phone;
};
