#pragma once

#include "HotSpot.h"
#include "News.h"

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <optional>

// A column of news with its headlines and its first page of items.
struct Part
{
    Q_GADGET
    QML_VALUE_TYPE(partRecord)
    Q_PROPERTY(QList<HotSpot> arrHotSpot MEMBER arrHotSpot)
    Q_PROPERTY(QList<News> arrDefaultNews MEMBER arrDefaultNews)
    Q_PROPERTY(QString partId MEMBER partId)
    Q_PROPERTY(QString partName MEMBER partName)
    Q_PROPERTY(int partOrder MEMBER partOrder)
    Q_PROPERTY(int orderStatus MEMBER orderStatus)
    Q_PROPERTY(QString parentId MEMBER parentId)
    Q_PROPERTY(QString icon MEMBER icon)
    Q_PROPERTY(QString bgColor MEMBER bgColor)
    Q_PROPERTY(int partStyle MEMBER partStyle)
    Q_PROPERTY(QString wordColor MEMBER wordColor)
    Q_PROPERTY(QString image MEMBER image)
    Q_PROPERTY(int isContributor MEMBER isContributor)
    Q_PROPERTY(QString linkUrl MEMBER linkUrl)

public:
    Part() = default;
    explicit Part(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static Part from(const QJsonValue &value) { return value.isObject() ? Part(value.toObject()) : Part(); }
    // The columns of a reply. One without an id or a name is none; nothing when that leaves none of them.
    static std::optional<QList<Part>> listFrom(const QJsonValue &array);
    // The parent of every first-level column.
    static QString firstLevel() { return u"00000000-0000-0000-0000-000000000000"_s; }
    // Takes over one page of the column: a refresh replaces the items, the next page continues them.
    void updatePartNewsWithDictionay(const QJsonObject &page, bool replaceOld);
    bool operator==(const Part &) const = default;

    QList<HotSpot> arrHotSpot;
    QList<News> arrDefaultNews;
    QString partId;
    QString partName;
    int partOrder = 0;
    int orderStatus = 0; // 2 photo sets, 3 cards, 4 a link, else a list
    QString parentId;
    QString icon;
    QString bgColor;
    int partStyle = 0;
    QString wordColor;
    QString image;
    int isContributor = 0; // other than 0: readers can contribute
    QString linkUrl;
};
