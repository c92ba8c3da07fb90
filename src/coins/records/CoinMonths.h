#pragma once

#include <QDateTime>
#include <QJsonValue>
#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <optional>

// What a user has earned and spent in a calendar month.
struct CoinMonth
{
    Q_GADGET
    QML_VALUE_TYPE(coinMonth)
    Q_PROPERTY(QString month MEMBER m_Item1)
    Q_PROPERTY(QString earned MEMBER m_Item2)
    Q_PROPERTY(QString spent MEMBER m_Item3)
    Q_PROPERTY(bool hasTrades READ hasTrades)
    Q_PROPERTY(bool open MEMBER open)
public:
    static CoinMonth from(const QJsonValue &record);
    bool operator==(const CoinMonth &) const = default;
    // Nothing for a text that names no month.
    std::optional<QDate> firstDay() const;
    bool hasTrades() const;

    QString m_Item1; // "2014-09", also "2014-9"
    QString m_Item2 = u"0"_s;
    QString m_Item3 = u"0"_s;
    bool open = false; // its trades stand below it
};

// The list of months, newest first, and the texts in which the services are asked for them.
namespace CoinMonths {

inline constexpr int most = 6;

// Puts in the months that are missing between two neighbours of the same or of consecutive years, and ends
// with the sixth.
QList<CoinMonth> judgementDataSource(QList<CoinMonth> months);
// Goes on at the end, month by month, until there are so many.
QList<CoinMonth> judegmentNextDataSource(QList<CoinMonth> months, int count);
QDate getPriousorLaterDateFromDate(const QDate &date, int months);

// "/Date(1413463878000+0800)/"
QString dateText(const QDateTime &moment);

// A month's first and last second.
struct Span
{
    bool contains(const QDateTime &moment) const;

    QDateTime begin, end;
};
// Of the whole month that begins on this day.
Span ForOneDay(const QDate &firstDay);

} // namespace CoinMonths
