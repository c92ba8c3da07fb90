#pragma once

#include "platform/server/Values.h"

#include <QDateTime>
#include <QHash>
#include <QJsonObject>
#include <QList>
#include <QString>

namespace platform {

class World;

// One news item as the content files tell it, with what follows from its place among the others.
struct Item
{
    QString id;
    QString columnId;
    QJsonObject facts; // title, summary, scene, pictures, top, gold, groups, sound, text ...
    QDateTime created;
    QDateTime modified;
    int number = 0; // place in the whole content, from 0

    QString title() const { return facts["title"].toString(); }
    bool isTop() const { return facts["top"].toBool(); }
    bool isPhotoSet() const { return facts["layout"].toInt() == 2; }
    // For everybody: it has no price, and is not kept for some groups.
    bool isFree() const { return !facts.contains("gold") && !facts.contains("groups"); }
    QString scene(int picture = 0) const;
};

struct Column
{
    QString id;
    QString parentId;
    QJsonObject facts; // name, layout, scene, colour, link ...
    int order = 0;
    QList<int> items; // newest first, pinned ones in front

    QString name() const { return facts["name"].toString(); }
    int layout() const { return facts["layout"].toInt(); }
};

// Short, for it stands in links that readers share, where a text's length is limited.
QString itemIdOf(const QString &title);

// The columns and news items of the content files, dated back from the platform's first start of the day.
class Content
{
public:
    static const QString root; // the parent of first-level columns

    explicit Content(World &world);

    const QDateTime &beginning() const { return m_now; }
    const QList<Column> &columns() const { return m_columns; }
    const Item &at(int place) const { return m_items[place]; }
    // All items that were not taken back.
    QList<const Item *> items() const;
    const Column *column(const QString &id) const;
    const Item *item(const QString &id) const;
    QList<const Column *> below(const QString &parentId) const;
    // A first-level column's own items are those of its first column.
    const Column *shown(const QString &columnId) const;
    // Marks the items whose title or id is or begins with the text as changed now; their number.
    int touch(const QString &text);
    // A new item on top of the first column, and an item that is taken back; both last until the end of the
    // program.
    bool publish(const QString &title);
    bool withdraw(const QString &title);

private:
    void addColumn(const QJsonObject &facts, const QString &parentId);
    void addItems(Column &column);
    void addItem(Column &column, const QJsonObject &facts, const QDateTime &created);

    QDateTime m_now;
    QList<Column> m_columns;
    QList<Item> m_items;
    QHash<QString, int> m_places;
};

} // namespace platform
