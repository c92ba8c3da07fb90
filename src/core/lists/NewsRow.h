#pragma once

#include <QStringList>
#include <core/records/AdNews.h>
#include <core/records/News.h>

// A news item, or an advertisement between items, as the rows and cards of lists show it. It keeps the record
// that it stands for, so that a tap means that record whatever has happened to the list meanwhile.
struct NewsRow
{
    Q_GADGET
    QML_VALUE_TYPE(newsRow)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString content MEMBER content)
    Q_PROPERTY(QString date READ date)
    Q_PROPERTY(QString picture MEMBER picture)
    Q_PROPERTY(QStringList pictures MEMBER pictures)
    Q_PROPERTY(QString comments MEMBER comments)
    Q_PROPERTY(int viewCount MEMBER viewCount)
    Q_PROPERTY(int picCount MEMBER picCount)
    Q_PROPERTY(bool photoSet MEMBER photoSet)
    Q_PROPERTY(bool sound MEMBER sound)
    Q_PROPERTY(bool playing MEMBER playing)
    Q_PROPERTY(bool advertisement MEMBER advertisement)
    Q_PROPERTY(bool takesTap READ takesTap)
    Q_PROPERTY(bool wide MEMBER wide)
    Q_PROPERTY(bool onTop MEMBER onTop)
    Q_PROPERTY(bool priced MEMBER priced)
    Q_PROPERTY(bool locked MEMBER locked)
    Q_PROPERTY(bool read MEMBER read)

public:
    NewsRow() = default;
    explicit NewsRow(const News &item);
    NewsRow(const AdNews &offer, const QString &place, bool wholeWidth);
    bool operator==(const NewsRow &) const = default;
    bool takesTap() const { return !advertisement || !offer.URL.isEmpty(); }
    // How long ago. Only rows that are shown need the words.
    QString date() const;

    News news;
    AdNews offer;  // of an advertisement,
    QString place; // and where it was asked for
    QString title;
    QString content;
    qint64 minutesOld = 0; // up to a day: so the row differs from a former one whose date read otherwise
    QString picture;
    QStringList pictures; // three small ones, or none
    QString comments;     // how many; empty for none
    int viewCount = 0;
    int picCount = 0;
    bool photoSet = false;
    bool sound = false;
    bool playing = false;
    bool advertisement = false;
    bool wide = false; // the picture takes the row's whole width
    bool onTop = false;
    bool priced = false; // costs gold coins
    bool locked = false; // some groups of readers read it free
    bool read = false;
};

// Which items the reader has opened. The marks outlive the app.
namespace ReadMarks {

bool has(const News &news);
void set(const News &news);

} // namespace ReadMarks
