/*
 * Builds the columns and news items from the content files and keeps them in memory. An item's
 * number is its position in m_items; columns and m_places hold such numbers instead of copies. The
 * constructor adds each first-level column and then the columns below it, and each column takes in
 * its items before it joins the list. Publishing, withdrawing and touching change these lists
 * later, while the lookups hand out pointers into them.
 */
#include "platform/news/Content.h"

#include "platform/server/Resources.h"
#include "platform/server/World.h"

#include <QJsonArray>

#include <algorithm>

namespace platform {

namespace {

// From a few minutes to some weeks ago: the first items of a column are close together, the last far apart.
qint64 minutesAgo(int place, int column) { return 4 + column * 3 + place * 41 + qint64(place) * place * 19; }

// News keep their dates while a platform is started again and again on the same day.
QDateTime firstStart(Store &store)
{
    const auto now = QDateTime::currentDateTime();
    const auto first = QDateTime::fromMSecsSinceEpoch(qint64(store.value("clock", "beginning").toDouble()));
    // Twenty hours count as the same day. A store without a beginning yields 1970 and so a new
    // start, and so does a beginning that lies in the future.
    if (first <= now && first.secsTo(now) < 20 * 3600) return first;
    store.put("clock", "beginning", double(now.toMSecsSinceEpoch()));
    return now;
}

} // namespace

QString itemIdOf(const QString &title) { return idOf("news " + title).left(8); }

const QString Content::root = u"00000000-0000-0000-0000-000000000000"_s;

QString Item::scene(int picture) const
{
    // Pictures take the scenes in turn, and the number makes them differ: picture 3 of item 12
    // ends in "-123". Splitting gives at least one part, so the remainder never divides by zero.
    const QStringList scenes = facts["scene"].toString("hills").split(' ');
    return scenes[picture % scenes.size()] + '-' + QString::number(number * 10 + picture);
}

Content::Content(World &world) : m_now(firstStart(world.store))
{
    for (const QJsonValue first : contentFile("news/columns").toArray()) {
        addColumn(first.toObject(), root);
        // A copy, because adding the columns below can move the list's elements.
        const QString parentId = m_columns.constLast().id;
        for (const QJsonValue second : first["columns"].toArray()) addColumn(second.toObject(), parentId);
    }
}

void Content::addColumn(const QJsonObject &facts, const QString &parentId)
{
    // The order counts from 1 among the columns of the same parent, for this one is not in the
    // list yet.
    Column column{
        idOf("column " + facts["key"].toString()), parentId, facts, int(below(parentId).size()) + 1, {}};
    addItems(column);
    m_columns << column;
}

void Content::addItems(Column &column)
{
    const QString key = column.facts["key"].toString();
    if (!hasContentFile("news/" + key)) return;
    int place = 0;
    for (const QJsonValue facts : contentFile("news/" + key)["items"].toArray()) {
        // m_columns still lacks this column, so its size is the column's index. In the first
        // column the items are 4, 64 and 162 minutes old. An item with its own age uses up a place
        // all the same.
        const qint64 minutes = facts["age"].toInt(int(minutesAgo(place++, int(m_columns.size()))));
        addItem(column, facts.toObject(), m_now.addSecs(-60 * minutes));
    }
}

void Content::addItem(Column &column, const QJsonObject &facts, const QDateTime &created)
{
    Item item{itemIdOf(facts["title"].toString()), column.id, facts, created, created, int(m_items.size())};
    // No two items share a moment: the dates are the cursors of the lists.
    item.created = item.modified = created.addMSecs(-item.number);
    item.facts["layout"] = column.layout();
    item.facts["column"] = column.facts["key"];
    if (!facts.contains("scene")) item.facts["scene"] = column.facts["scene"];
    m_places[item.id] = item.number;
    m_items << item;
    column.items << item.number;
    // The comparison reads m_items, so the item must be in there already.
    std::sort(column.items.begin(), column.items.end(), [this](int one, int other) {
        const Item &first = m_items[one], &second = m_items[other];
        return first.isTop() != second.isTop() ? first.isTop() : first.created > second.created;
    });
}

bool Content::publish(const QString &title)
{
    // The first column that has items, as a column with others below it may have none. The new
    // item is not pinned, so it comes behind the pinned ones.
    const auto column = std::find_if(m_columns.begin(), m_columns.end(),
                                     [](const Column &each) { return !each.items.isEmpty(); });
    if (title.isEmpty() || column == m_columns.end() || item(itemIdOf(title))) return false;
    addItem(*column, {{"title", title}, {"summary", title + "。详情稍后更新。"}, {"comments", 0}},
            QDateTime::currentDateTime());
    return true;
}

bool Content::withdraw(const QString &title)
{
    const auto place = m_places.constFind(itemIdOf(title));
    if (place == m_places.constEnd()) return false;
    // The item stays in m_items, since removing it would shift the numbers of those behind it.
    for (Column &column : m_columns) column.items.removeAll(*place);
    m_places.erase(place);
    return true;
}

const Column *Content::column(const QString &id) const
{
    const auto found = std::find_if(m_columns.begin(), m_columns.end(), [&](const Column &column) {
        return column.id.compare(id, Qt::CaseInsensitive) == 0;
    });
    return found == m_columns.end() ? nullptr : &*found;
}

const Item *Content::item(const QString &id) const
{
    const auto place = m_places.constFind(id.toLower());
    // Points into m_items, so it holds only until the next item is published.
    return place == m_places.constEnd() ? nullptr : &m_items[*place];
}

QList<const Item *> Content::items() const
{
    QList<const Item *> current;
    for (const Item &item : m_items)
        if (m_places.contains(item.id)) current << &item;
    return current;
}

QList<const Column *> Content::below(const QString &parentId) const
{
    QList<const Column *> found;
    for (const Column &column : m_columns)
        if (column.parentId == parentId) found << &column;
    return found;
}

const Column *Content::shown(const QString &columnId) const
{
    const auto *asked = column(columnId);
    // A column without items gives way to its first column below. With none below, it is returned
    // itself, and an unknown id gives null.
    const auto inner = asked && asked->items.isEmpty() ? below(asked->id) : QList<const Column *>();
    return inner.isEmpty() ? asked : inner.first();
}

int Content::touch(const QString &text)
{
    int touched = 0;
    for (Item &item : m_items) {
        if (text.isEmpty() || !(item.title().startsWith(text) || item.id.startsWith(text))) continue;
        item.modified = QDateTime::currentDateTime();
        ++touched;
    }
    return touched;
}

} // namespace platform
