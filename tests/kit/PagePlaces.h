#pragma once

#include "Phone.h"

#include <QQuickView>
#include <QTest>
#include <kit/web/WebPage.h>

// Runs a script in the page and waits for its value.
inline QVariant ask(WebPage &page, const QString &script)
{
    QObject asker;
    std::optional<QVariant> value;
    page.runScript(script, &asker, [&](const QVariant &answer) { value = answer; });
    return Phone::waitFor([&] { return value.has_value(); }) ? *value : u"no answer"_s;
}

// Two places in a window, between which a page can move.
class Places
{
public:
    Places()
    {
        m_window.engine()->addImportPath(u"qrc:/qml"_s);
        m_window.resize(320, 568);
        QQmlComponent component(m_window.engine());
        component.setData("import News.Kit\nViewHost { width: 320; height: 400 }", QUrl());
        for (ViewHost *&host : m_hosts) {
            host = qobject_cast<ViewHost *>(component.create());
            host->setParent(&m_window);
            host->setParentItem(m_window.contentItem());
        }
        first()->setZ(1); // it gets the presses
        m_window.show();
    }
    ViewHost *first() { return m_hosts[0]; }
    ViewHost *second() { return m_hosts[1]; }
    QQuickView *window() { return &m_window; }

    // Presses an element until something has come of it: a page that has not been painted yet takes no
    // presses.
    bool tap(WebPage &page, const QString &id, const std::function<bool()> &hasActed)
    {
        const QString script = u"{ const place = document.getElementById('%1').getBoundingClientRect();"
                               "[place.x + place.width / 2, place.y + place.height / 2] }"_s;
        const QVariantList middle = ask(page, script.arg(id)).toList();
        for (int attempt = 0; attempt < 10 && middle.size() == 2; ++attempt) {
            QTest::mouseClick(&m_window, Qt::LeftButton, {}, {middle[0].toInt(), middle[1].toInt()});
            if (QTest::qWaitFor(hasActed, 2'000)) return true;
        }
        return false;
    }

private:
    QQuickView m_window;
    ViewHost *m_hosts[2];
};
