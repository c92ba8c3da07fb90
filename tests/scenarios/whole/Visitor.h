#pragma once

#include "../../core/AlbumSupport.h"
#include "Screens.h"

#include <QTest>
#include <core/formats/Money.h>
#include <core/reading/AudioPlayerView.h>
#include <kit/device/Camera.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <platform/accounts/Accounts.h>
#include <platform/server/World.h>
#include <typeinfo>

// Goes to the screens of the whole app, and finds the way home from everywhere.
class Visitor
{
public:
    Visitor() { Camera::playFile(fillAlbum(6, {1200, 900}).last()); }

    Story story;
    Phone *operator->() const { return story.operator->(); }

    bool starts(Screens::Reader reader)
    {
        const auto hasAskedForGroups = [&] {
            return !story.platform.requests(u"GetAllFromTopic"_s).isEmpty();
        };
        if (!HomeStory::startsAtHome(story) || !Phone::waitFor(hasAskedForGroups)) return false;
        if (reader == Screens::Reader::Guest || UserControl::hasCerUserLogin()) return true;
        auto &accounts = story.platform.world().the<platform::Accounts>();
        accounts.setPassword(accounts.userOf(u"13800000001"_s), Money::md5HexDigest("123456"),
                             "TradePassword");
        Phone &phone = *story.operator->();
        return phone.tap("menu:我的") && phone.tap("未登陆") &&
               HomeStory::logsIn(story, "13800000001", "lanwan1") && phone.sees("江予安") &&
               phone.tap("menu:首页");
    }

    // Nobody waits for anything any more.
    bool isQuiet() const
    {
        return Phone::waitFor([&] { return Hud::texts().isEmpty() && !waits(story->view()->contentItem()); });
    }

    bool sees(const Screens::Screen &screen) const
    {
        return Phone::waitFor([&] { return itemOf(story->view()->contentItem(), screen.name) != nullptr; });
    }

    // Takes a step of the screen's way that is no tap; false when it is one.
    bool happens(const Screens::Screen &screen, const QString &step)
    {
        const bool isDoor = step == u"door", isMessage = step.startsWith(u"push "),
                   isWait = step.startsWith(u"no ");
        if (isDoor) screen.door(story);
        if (isMessage) story.platform.console(step);
        if (isWait) story->losesSight(step.sliced(3));
        return isDoor || isMessage || isWait;
    }
    // Any step.
    bool takes(const Screens::Screen &screen, const QString &step)
    {
        const QString field = step.section('=', 0, 0);
        return isQuiet() &&
               (happens(screen, step) ||
                (field == step ? story->tap(step) : story->type(field, step.sliced(field.size() + 1))));
    }

    // The audio bar only floats: whoever listens is at home too.
    bool isHome() const
    {
        const AppDelegate &app = *story.app();
        const auto covers = [](auto *overlay) { return !qobject_cast<AudioPlayerView *>(overlay); };
        return app.drawerWerController()->hasAppeared() && !app.drawerWerController()->isOpen() &&
               !Alert::current() && std::ranges::none_of(app.window()->overlays(), covers) &&
               app.leftDrawer()->navRootController()->screens().size() == 1;
    }

    // By the buttons that lead out of a screen, as a person sees them.
    bool goesHome()
    {
        constexpr int patience = 100, betweenTaps = 100;
        for (int taps = 0; taps < patience && !isHome(); ++taps) {
            leave(taps / 2);
            QTest::qWait(betweenTaps);
        }
        return isHome();
    }
    // Once it is home.
    bool returnsToFirstColumn()
    {
        return story->item("segment:头条")
                   ? story->tap("segment:头条")
                   : story->tap("menu") && story->tap("column:今日") && story->losesSight("closeDrawer");
    }
    void leave(int attempt = 0)
    {
        if (story->item(u"slide"_s) || pressesWayOut(attempt)) return;
        Screens::clickOnForm(story, "close");
        // A text that fills the screen shows its bar when it is pulled down: a tap could open the next one. A
        // picture shows it at a tap that no second one follows, for two would zoom.
        if (!story->item(u"pictures"_s)) return story->swipe(0, 200);
        QTest::mouseClick(story->view(), Qt::LeftButton, {}, {160, 284});
        QTest::qWait(400);
    }
    // What is seen below something else may come first: later attempts begin with other names.
    bool pressesWayOut(int attempt)
    {
        static const QStringList waysOut{"share:取消", "closeDrawer",    "beside the title menu",
                                         "back",       "关闭",           "关闭图片",
                                         "关闭红包",   "完成",           "返回",
                                         "取消",       "close activity", "menu:首页"};
        constexpr int attemptsEach = 5;
        const Alert *alert = Alert::current();
        const QStringList names = alert ? alert->buttons() : waysOut;
        const qsizetype first = alert ? attempt : attempt / attemptsEach;
        for (qsizetype place = 0; place < names.size(); ++place)
            if (const QQuickItem *button = story->item(names[(first + place) % names.size()]);
                button && click(*button))
                return true;
        return false;
    }
    bool click(const QQuickItem &item)
    {
        const QPoint place = item.mapToScene({item.width() / 2, item.height() / 2}).toPoint();
        if (!QRect({}, story->view()->size()).contains(place)) return false;
        QTest::mouseClick(story->view(), Qt::LeftButton, {}, place);
        return true;
    }

    // What can be read, web pages too; numbers and times may differ from one visit to the next.
    QStringList words(const Screens::Screen &screen)
    {
        static const QRegularExpression number(u"[0-9]+"_s);
        QString all;
        if (const QQuickItem *item = itemOf(story->view()->contentItem(), screen.name)) read(item, all);
        QStringList lines = all.replace(number, u"#"_s).split(u'\n', Qt::SkipEmptyParts);
        lines.removeDuplicates();
        lines.removeAll(u"加载更多"_s); // a list may say so until its answer is there
        return lines;
    }

private:
    // The sign of a picture that is under way.
    static bool isPlaceholder(const QQuickItem *item)
    {
        const QQuickItem *ground = item->property("glyph").isValid() ? item->parentItem() : nullptr;
        return ground && ground->parentItem() && ground->parentItem()->property("loaded") == QVariant(false);
    }
    static void read(const QQuickItem *item, QString &words)
    {
        if (!item->isVisible() || item->opacity() == 0 || isPlaceholder(item)) return;
        words += item->property("text").toString() + u'\n';
        if (auto *page = item->property("controller").value<WebPage *>()) {
            Phone::waitFor([&] { return !page->isLoading(); });
            std::optional<QString> text;
            page->runScript(u"document.body.innerText"_s, page,
                            [&](const QVariant &given) { text = given.toString(); });
            if (Phone::waitFor([&] { return text.has_value(); })) words += *text + u'\n';
        }
        for (const QQuickItem *child : item->childItems()) read(child, words);
    }
    static const QQuickItem *itemOf(const QQuickItem *item, const QByteArray &name)
    {
        if (!item->isVisible()) return nullptr;
        const auto *screen = item->property("controller").value<QObject *>();
        if (screen && typeid(*screen).name() == QByteArray::number(name.size()) + name) return item;
        for (const QQuickItem *child : item->childItems())
            if (const QQuickItem *found = itemOf(child, name)) return found;
        return nullptr;
    }
    static bool waits(const QQuickItem *item)
    {
        if (!item->isVisible() || item->opacity() == 0) return false;
        return (item->inherits("QQuickBusyIndicator") && item->property("running").toBool()) ||
               std::ranges::any_of(item->childItems(), waits);
    }
};
