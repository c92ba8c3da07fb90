#pragma once

#include <QString>
#include <QVariant>
#include <QtQmlIntegration/qqmlintegration.h>
#include <core/doors/Doors.h>

// One entry of the main menu: what it is called and what it opens.
struct ZVMenu
{
    Q_GADGET
    QML_VALUE_TYPE(menuRecord)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString icon MEMBER icon)
    Q_PROPERTY(bool pointed MEMBER pointed)

public:
    enum Type {
        Unknown = -1,
        Home = 0,
        WebPage = 1,
        Chat = 2,
        MorePage = 3, // 我的
        Coins = 4,
        MoreList = 6, // 更多
        Contribution = 7,
        Lottery = 10,
        Square = 11,
        Shop = 12,
        PromotionWall = 13,
        OtherApp = 21,
        CreateApp = 22
    };

    // The entries that make sense; the others are left out.
    static QList<ZVMenu> listFrom(const QVariant &entries);
    // The same entries, with one for the home in front when they lack it.
    static QList<ZVMenu> withHome(QList<ZVMenu> menus);
    // Entries behind 更多 open over the window, those of the bar become its root.
    bool isOverWindow() const { return level == u"1"; }
    MenuLevel menuLevel() const { return isOverWindow() ? MenuLevel::List : MenuLevel::Bar; }
    bool hasWebPage() const;
    bool operator==(const ZVMenu &) const = default;

    qint64 type = Unknown;
    QString title;
    QString level = u"0"_s;
    QString value; // the address of its web page or its shop
    QString appid; // the other app's scheme
    QString icon;
    bool pointed = false; // something new waits there
};
