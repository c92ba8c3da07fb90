#pragma once

#include <QList>
#include <QString>

namespace platform {

// Something that the shop sells.
struct Goods
{
    static const QList<Goods> &all();
    // The first of all for an id that nobody knows.
    static const Goods &withId(const QString &id);
    static bool has(const QString &id);

    // "26.80 元"
    QString price() const;

    QString id;
    QString name;
    int fen = 0;
    QString picture;
    QString about;
    bool isOnWall = false; // one of the few on the wall's first page
};

// "26.80"
QString yuanOf(int fen);

} // namespace platform
