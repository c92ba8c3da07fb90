#include "platform/shop/Goods.h"

#include "platform/server/Resources.h"

#include <QJsonArray>
#include <QJsonObject>

#include <algorithm>

namespace platform {

const QList<Goods> &Goods::all()
{
    static const QList<Goods> goods = [] {
        QList<Goods> read;
        for (const QJsonValue one : contentFile("shop/goods").toArray())
            read << Goods{one["id"].toString(),      one["name"].toString(),  one["fen"].toInt(),
                          one["picture"].toString(), one["about"].toString(), one["onWall"].toBool()};
        return read;
    }();
    return goods;
}

const Goods &Goods::withId(const QString &id)
{
    const auto found = std::ranges::find(all(), id, &Goods::id);
    return found == all().end() ? all().first() : *found;
}

bool Goods::has(const QString &id) { return std::ranges::find(all(), id, &Goods::id) != all().end(); }

QString Goods::price() const { return yuanOf(fen) + " 元"; }

QString yuanOf(int fen) { return u"%1.%2"_s.arg(fen / 100).arg(fen % 100, 2, 10, QChar('0')); }

} // namespace platform
