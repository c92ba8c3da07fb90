/*
 * Free functions for texts, dates, picture sizes and files, which keep no state of their own. The
 * date functions meet in postTimeFormat: stringToDate reads it, and the wordings for readers build
 * on that or compare the first ten characters as they stand. Today is taken from Clock and turned
 * to local time. An unreadable date comes back as an invalid QDateTime, not as an error.
 */
#include "HDCommonCore.h"

#include "HDUserDefault.h"

#include <QFileInfo>
#include <QUuid>
#include <core/formats/CommUtils.h>
#include <core/formats/DotNetDateFormat.h>
#include <core/writing/text/Emoticons.h>
#include <kit/Clock.h>
#include <kit/device/Device.h>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>

namespace {

constexpr int secondsOfADay = 86'400;
constexpr qsizetype dayLength = 10; // of "yyyy-MM-dd"

QString inQtForm(QString format) { return format.replace(u"SSS"_s, u"zzz"_s); }

bool isOnDay(const QString &postTime, int daysFromNow)
{
    const QDateTime day = Clock::now().addSecs(daysFromNow * secondsOfADay).toLocalTime();
    // Compares texts, not instants: with the clock at 2013-03-05 and -1 day, a post time that
    // begins with "2013-03-04" matches.
    return postTime.left(dayLength) == day.date().toString(Qt::ISODate);
}

bool fitsInto(const QSizeF &image, const QSizeF &box)
{
    return image.width() <= box.width() && image.height() <= box.height();
}

} // namespace

namespace HDCommonCore {

// A placeholder counts only as the whole text; "(null)" within a longer one is kept.
bool isBlankString(const QString &text) { return CommUtils::deleteStrSpace(shown(text)).isEmpty(); }

QString shown(const QString &text) { return text == u"(null)" || text == u"<null>" ? QString() : text; }

QSizeF getTextSize(const QString &text, int fontSize, int width)
{
    constexpr double highest = 10'000;
    const TextMeasurer::Style style{double(fontSize), true, TextMeasurer::Wrap::Words};
    const QSizeF size = TextMeasurer::size(text, style, width);
    return {size.width(), qMin(size.height(), highest)};
}

QString GUID() { return QUuid::createUuid().toString(QUuid::WithoutBraces); }

QString strNameISUser(const HDOrgUserInfoShortDTO &user)
{
    return user.userId == HDUserDefault::userId() ? HDUserDefault::userName() : user.name;
}

QHash<QString, QString> getemojiDic()
{
    QHash<QString, QString> files;
    for (const Emoticon &face : EmoticonTable::storedFaces().all())
        files.insert(face.code, face.name + u".png"_s);
    return files;
}

QDateTime getDate(const QString &dateText)
{
    constexpr qsizetype digits = 13;
    qsizetype run = 0;
    for (qsizetype at = 0; at < dateText.size(); ++at) {
        // In "/Date(1418186400000+0800)/" the run reaches 13 at index 18, so the number starts at
        // 19 - 13 = 6. Any other character sets the run back to 0. The offset is not read, as the
        // milliseconds already name the instant.
        run = dateText[at] >= u'0' && dateText[at] <= u'9' ? run + 1 : 0;
        if (run == digits)
            return QDateTime::fromMSecsSinceEpoch(dateText.mid(at + 1 - run, run).toLongLong());
    }
    return {};
}

QString parseParamDate(const QDateTime &instant)
{
    return u"\\/Date(%1+0800)\\/"_s.arg(instant.toMSecsSinceEpoch());
}

QDateTime stringToDate(const QString &text, const QString &format)
{
    // The ISO parser also takes shorter texts, such as a bare date; the length check turns those
    // away.
    if (format != postTimeFormat) return QDateTime::fromString(text, inQtForm(format));
    // Every row reads one, and the general parser takes fifty times as long.
    return text.size() == format.size() ? QDateTime::fromString(text, Qt::ISODateWithMs) : QDateTime();
}

QString dateToString(const QDateTime &instant, const QString &format)
{
    return instant.toLocalTime().toString(inQtForm(format));
}

QString dateDescriptionFromDotNetDateFormatString(const QString &postTime)
{
    const QDateTime then = stringToDate(postTime, postTimeFormat);
    // An unreadable time counts as 0 seconds, which reads as a month and day around New Year 1970.
    return getTimeLineStringWithTimeInterval(then.isValid() ? double(then.toSecsSinceEpoch()) : 0);
}

QString getTimeLineStringWithTimeInterval(double seconds)
{
    const QDate day = QDateTime::fromSecsSinceEpoch(qint64(seconds)).date();
    if (day.year() < Clock::now().toLocalTime().date().year()) return day.toString(u"MM-dd");
    return DotNetDateFormat::getTimeLineStringWithTimeInterval(seconds);
}

QString showTimeString(const QString &postTime)
{
    const QDateTime then = stringToDate(postTime, postTimeFormat);
    if (!then.isValid()) return {};
    const QString clock = then.toString(u" HH:mm");
    const QString inItsDay = timeQuantum(then.time().hour()) + clock;
    // From the nearest day to the farthest; a time of tomorrow matches none of the three and gets
    // its date.
    if (isOnDay(postTime, 0)) return inItsDay;
    if (isOnDay(postTime, -1)) return u"昨天"_s + inItsDay;
    if (isOnDay(postTime, -2)) return u"前天"_s + inItsDay;
    const bool isThisYear = then.date().year() == Clock::now().toLocalTime().date().year();
    return (isThisYear ? then.toString(u"MM-dd") : postTime.left(dayLength)) + clock;
}

QString timeQuantum(int hour)
{
    if (hour < 1 || hour > 17) return u"晚上"_s;
    if (hour <= 5) return u"凌晨"_s;
    if (hour <= 8) return u"早上"_s;
    return hour <= 11 ? u"上午"_s : u"下午"_s;
}

QString compareDate(const QString &postTime)
{
    if (isOnDay(postTime, 0)) return u"今天"_s;
    if (isOnDay(postTime, -1)) return u"昨天"_s;
    return isOnDay(postTime, 1) ? u"明天"_s : postTime;
}

// Negative when `to` comes first; 0 if either is invalid.
double timeDifference(const QDateTime &from, const QDateTime &to) { return double(from.msecsTo(to)) / 1000; }

QString createTimestamp()
{
    const QDateTime now = Clock::now().toLocalTime();
    // The offset is added on top: in a zone eight hours ahead the number is 28800 above the true
    // count.
    return QString::number(now.toSecsSinceEpoch() + now.offsetFromUtc());
}

QSizeF shareContentImgScaleSize(const QSizeF &image, const QSizeF &box)
{
    // An image that fits is given the whole box, so its own shape is not kept. A larger one keeps
    // it until the width is cut: 100 x 400 in 160 x 160 gives 40 x 160, while 400 x 200 would be
    // 320 wide and gives 160 x 160.
    if (fitsInto(image, box)) return box;
    return {qMin(image.width() * box.height() / image.height(), box.width()), box.height()};
}

QSizeF imgScaleSize(const QSizeF &image, const QSizeF &box)
{
    if (fitsInto(image, box)) return box;
    if (image.width() > image.height()) return {box.width(), image.height() * box.width() / image.width()};
    return {image.width() * box.height() / image.height(), box.height()};
}

QImage scale(const QImage &image, const QSize &size, double quality)
{
    return QImage::fromData(Photos::jpeg(CommUtils::imageWithImageSimple(image, size), quality));
}

QImage ImageWithColor(const QColor &color, const QRect &frame)
{
    QImage image(frame.size(), QImage::Format_ARGB32);
    image.fill(color);
    return image;
}

QColor getColor(const QString &digits)
{
    // toUInt gives 0 for a pair that is missing or not hexadecimal: "FF80" becomes 255, 128, 0.
    const auto pair = [&](int at) { return int(digits.mid(at, 2).toUInt(nullptr, 16)); };
    return {pair(0), pair(2), pair(4)};
}

QSizeF screenSize() { return Device::values().screen; }

bool isExistFile(const QString &path) { return QFileInfo::exists(path); }

QString queryNewFilePath(const QString &name, const QString &extension)
{
    return Files::caches() + u'/' + Files::safeName(name + u'.' + extension);
}

} // namespace HDCommonCore
