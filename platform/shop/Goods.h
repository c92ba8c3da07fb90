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

    // "26.80 元"
    QString price() const;

    QString id;
    QString name;
    int fen = 0;
    QString picture;
    QString about;
};

// "26.80"
QString yuanOf(int fen);

} // namespace platform
