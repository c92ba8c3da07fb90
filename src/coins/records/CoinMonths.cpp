/*
 * Turns the services' records into a list of months without gaps, and dates into the text and
 * spans used with them. Filled-in months have the default "0" for earned and spent. Month
 * arithmetic rests on firstDay(), and a month it cannot read is neither counted from nor
 * continued.
 */
#include "CoinMonths.h"

#include <kit/text/TextCut.h>
#include <kit/text/Values.h>

namespace {

constexpr int longestNumber = 40;

QString numberText(const QJsonValue &value)
{
    return TextCut::left(Values::text(value), longestNumber).simplified();
}

// How many months lie between two records; none when they are neighbours, too far apart or in no order.
int missingBetween(const CoinMonth &newer, const CoinMonth &older)
{
    const auto after = newer.firstDay(), before = older.firstDay();
    if (!after || !before || after->year() - before->year() > 1) return 0;
    // From 2015-02 back to 2014-11 this is 12 + 2 - 11 - 1 = 2. Neighbours give 0 and a wrong
    // order gives less, so nothing is put in.
    return (after->year() - before->year()) * 12 + after->month() - before->month() - 1;
}

} // namespace

CoinMonth CoinMonth::from(const QJsonValue &record)
{
    return {numberText(record[u"m_Item1"]), numberText(record[u"m_Item2"]), numberText(record[u"m_Item3"])};
}

std::optional<QDate> CoinMonth::firstDay() const
{
    // The month is read from position 5, which fits "2014-09" and "2014-9"; "2014-13" makes no
    // valid date and gives nullopt.
    const QDate day(int(Values::integer(m_Item1.left(4))), int(Values::integer(m_Item1.mid(5))), 1);
    return day.isValid() ? std::optional(day) : std::nullopt;
}

bool CoinMonth::hasTrades() const { return Values::integer(m_Item2) != 0 || Values::integer(m_Item3) != 0; }

namespace CoinMonths {

QList<CoinMonth> judgementDataSource(QList<CoinMonth> months)
{
    for (qsizetype i = 0; i + 1 < qMin<qsizetype>(months.size(), most); ++i)
        for (int missing = missingBetween(months[i], months[i + 1]); missing > 0; --missing) {
            // The farthest month goes in first, and each nearer one pushes it down: after 2015-02
            // comes 2014-12, then 2015-01 before it. firstDay() has a value here, since a count
            // above 0 needs both days.
            const QDate gap = getPriousorLaterDateFromDate(*months[i].firstDay(), -missing);
            months.insert(i + 1, {gap.toString(u"yyyy-MM"_s)});
        }
    return months.mid(0, most);
}

QList<CoinMonth> judegmentNextDataSource(QList<CoinMonth> months, int count)
{
    // An empty list stays empty, as there is no month to go on from, and a longer one is not cut.
    while (!months.isEmpty() && months.size() < count) {
        const auto last = months.last().firstDay();
        if (!last) break;
        const QDate next = getPriousorLaterDateFromDate(*last, -1);
        months.append({u"%1-%2"_s.arg(next.year()).arg(next.month())});
    }
    return months;
}

QDate getPriousorLaterDateFromDate(const QDate &date, int months) { return date.addMonths(months); }

QString dateText(const QDateTime &moment)
{
    // An offset of -210 minutes becomes "-0330": the sign is written apart, so hours and minutes
    // are taken from the absolute value.
    const int minutes = moment.offsetFromUtc() / 60;
    const QString zone =
        QString::asprintf("%c%02d%02d", minutes < 0 ? '-' : '+', qAbs(minutes) / 60, qAbs(minutes) % 60);
    return u"/Date("_s + QString::number(moment.toSecsSinceEpoch()) + u"000"_s + zone + u")/"_s;
}

// The added second, itself excluded, keeps 23:59:59.500 inside the month and the next midnight
// outside.
bool Span::contains(const QDateTime &moment) const { return moment >= begin && moment < end.addSecs(1); }

Span ForOneDay(const QDate &firstDay)
{
    // The day must be the first of its month: 2014-02-01 leads to 2014-03-01 and back to
    // 2014-02-28.
    return {firstDay.startOfDay(), QDateTime(firstDay.addMonths(1).addDays(-1), QTime(23, 59, 59))};
}

} // namespace CoinMonths
