#include "CoinTrade.h"

#include <QDateTime>
#include <kit/text/TextCut.h>
#include <kit/text/Values.h>

namespace {

// Of a stranger's words a row has room for one line.
QString line(const QJsonValue &words)
{
    constexpr int longest = 100;
    return TextCut::left(Values::text(words), longest).simplified();
}

} // namespace

qint64 CoinTrade::moment(const QJsonValue &record)
{
    const QString text = Values::text(record[u"Time"]);
    return Values::integer(text.mid(text.indexOf(u'(') + 1));
}

CoinTrade CoinTrade::from(const QJsonValue &record)
{
    const QDateTime then = QDateTime::fromMSecsSinceEpoch(moment(record));
    const bool spent = Values::integer(record[u"Gold"]) < 1;
    return {then.toString(u"MM-dd"_s),    then.toString(u"HH:mm"_s),
            line(record[u"Description"]), (spent ? u""_s : u"+"_s) + line(record[u"Gold"]),
            line(record[u"OtherSide"]),   spent};
}
