#pragma once

#include <QColor>
#include <QDateTime>
#include <QHash>
#include <QImage>
#include <square/data/records/HDOrgUserInfoShortDTO.h>

// Small helps for every screen of the square. An instant without a reading is an invalid one.
namespace HDCommonCore {

// Empty, nothing but blanks, or one of the store's placeholders "(null)" and "<null>". A line break is not
// blank.
bool isBlankString(const QString &text);
// The text as a reader may see or copy it: empty in the place of a placeholder.
QString shown(const QString &text);
// In the bold system font, wrapped at words.
QSizeF getTextSize(const QString &text, int fontSize, int width);
QString GUID();
// The reader's own present name, else the one that the record holds.
QString strNameISUser(const HDOrgUserInfoShortDTO &user);
// From "[express_1]" to "express_1.png", for all 60.
QHash<QString, QString> getemojiDic();

// The form of a post's `sendtime`, in local time. "Post time" below is such a text.
inline constexpr QLatin1StringView postTimeFormat{"yyyy-MM-dd HH:mm:ss.SSS"};

// The first 13 digits in a row, as milliseconds since 1970.
QDateTime getDate(const QString &dateText);
// Writes the instant: "\/Date(1418186400000+0800)\/", with its backslashes.
QString parseParamDate(const QDateTime &instant);
// In formats, "SSS" stands for the milliseconds.
QDateTime stringToDate(const QString &text, const QString &format);
QString dateToString(const QDateTime &instant, const QString &format);
// 刚刚, 12分钟前, 3小时前, then month and day, whatever the year.
QString dateDescriptionFromDotNetDateFormatString(const QString &postTime);
QString getTimeLineStringWithTimeInterval(double seconds);
// "下午 14:05", "昨天早上 08:30", "03-05 08:30", "2013-03-05 08:30"; empty for a time without a reading.
QString showTimeString(const QString &postTime);
QString timeQuantum(int hour);
// 今天, 昨天 or 明天; else the text itself.
QString compareDate(const QString &postTime);
double timeDifference(const QDateTime &from, const QDateTime &to);
// The seconds since 1970 as the local clock counts them.
QString createTimestamp();

// A single photo in a post: always as high as the box, and never wider.
QSizeF shareContentImgScaleSize(const QSizeF &image, const QSizeF &box);
// The longer side fills the box.
QSizeF imgScaleSize(const QSizeF &image, const QSizeF &box);
// Stretched to the size, and as a JPEG file of that quality (0 to 1) would give it back.
QImage scale(const QImage &image, const QSize &size, double quality);
QImage ImageWithColor(const QColor &color, const QRect &frame);
// From six hexadecimal digits; a pair that is none counts as 0.
QColor getColor(const QString &digits);
QSizeF screenSize();

bool isExistFile(const QString &path);
// A file of that name among the caches.
QString queryNewFilePath(const QString &name, const QString &extension);

} // namespace HDCommonCore
