/*
 * Puts the chat's input bar on a phone of its own so that tests can tap, type and paste as a
 * reader would. The constructor shows the window, builds the page from QML text and hands it the
 * bar; tests then read the bar, its field and the page's counts of taps and swipes directly.
 */
#pragma once

#include "Phone.h"

#include <QClipboard>
#include <QQmlComponent>
#include <QTest>
#include <chat/input/NobSWEmoticonsKeyboard.h>

// A window with the input bar over a table that counts its taps, all within an area that takes swipes.
class BarStand
{
public:
    explicit BarStand(bool inAdverse = false) : bar(inAdverse)
    {
        phone.window()->makeKeyAndVisible();
        QQmlComponent component(phone.view()->engine());
        component.setData(R"(import QtQuick; import News.Kit; import News.Core; import News.Chat
            SideSwipeArea {
                id: page
                required property NobSWEmoticonsKeyboard bar
                property int taps
                property int swipes
                width: 320; height: 568
                onSwipedRight: ++swipes
                Tappable { objectName: "table"; width: 320; height: 200; onTapped: ++page.taps }
                ChatInputBar { anchors.fill: parent; bar: page.bar }
            })",
                          QUrl("qrc:/BarStand.qml"));
        QObject *made = component.createWithInitialProperties({{"bar", QVariant::fromValue(&bar)}});
        if (!made) qFatal("%s", qPrintable(component.errorString()));
        page.reset(qobject_cast<QQuickItem *>(made));
        page->setParentItem(phone.view()->rootObject());
        // As the newest child the page would lie over its siblings; placed before the root's
        // second child it lies under it.
        page->stackBefore(phone.view()->rootObject()->childItems().at(1));
    }

    void paste(const QString &text)
    {
        QGuiApplication::clipboard()->setText(text);
        QTest::keySequence(phone.view(), QKeySequence::Paste);
    }
    // "a|b": the text with the caret in it.
    QString shown() const { return field->text().insert(field->caret(), u'|'); }

    // The order matters: field is fetched from bar, and page, declared last, goes first, while the
    // bar it points to still exists.
    Phone phone{new ViewController};
    NobSWEmoticonsKeyboard bar;
    NobHPGrowingTextView *field = bar.textView();
    std::unique_ptr<QQuickItem> page;
};
