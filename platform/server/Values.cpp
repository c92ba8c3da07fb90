#include "platform/server/Values.h"

#include <QRegularExpression>
#include <QUuid>

namespace platform {

QString idOf(const QString &name)
{
    static const QUuid house("{6c1b7b52-2f0e-4a35-9d0e-3a6d1c5e8f10}");
    return QUuid::createUuidV5(house, name).toString(QUuid::WithoutBraces);
}

QString newId() { return QUuid::createUuid().toString(QUuid::WithoutBraces); }

QString dateText(const QDateTime &moment) { return u"/Date(%1+0800)/"_s.arg(moment.toMSecsSinceEpoch()); }

qint64 dateNumber(const QString &text)
{
    static const QRegularExpression digits("\\d{6,}");
    const auto match = digits.match(text);
    return match.hasMatch() ? match.captured().toLongLong() : -1;
}

int spread(int number, int below)
{
    quint32 mixed = quint32(number) + 0x9e3779b9u;
    mixed = (mixed ^ (mixed >> 16)) * 0x7feb352du;
    mixed = (mixed ^ (mixed >> 15)) * 0x846ca68bu;
    return int((mixed ^ (mixed >> 16)) % quint32(below));
}

} // namespace platform
