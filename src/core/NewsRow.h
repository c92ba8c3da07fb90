#pragma once

#include "News.h"

#include <QStringList>

// A news item as the rows and cards of lists show it.
struct NewsRow
{
    Q_GADGET
    QML_VALUE_TYPE(newsRow)
    Q_PROPERTY(QString newsId MEMBER newsId)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString content MEMBER content)
    Q_PROPERTY(QString date MEMBER date)
    Q_PROPERTY(QString picture MEMBER picture)
    Q_PROPERTY(QStringList pictures MEMBER pictures)
    Q_PROPERTY(int kind MEMBER kind)
    Q_PROPERTY(int commentCount MEMBER commentCount)
    Q_PROPERTY(int viewCount MEMBER viewCount)
    Q_PROPERTY(int picCount MEMBER picCount)
    Q_PROPERTY(bool onTop MEMBER onTop)
    Q_PROPERTY(bool priced MEMBER priced)
    Q_PROPERTY(bool locked MEMBER locked)
    Q_PROPERTY(bool read MEMBER read)

public:
    enum Kind { Article, PhotoSet, Sound };
    Q_ENUM(Kind)

    NewsRow() = default;
    explicit NewsRow(const News &news);
    static QList<NewsRow> of(const QList<News> &items);
    bool operator==(const NewsRow &) const = default;

    QString newsId;
    QString title;
    QString content;
    QString date; // how long ago
    QString picture;
    QStringList pictures; // three small ones, or none
    int kind = Article;
    int commentCount = 0;
    int viewCount = 0;
    int picCount = 0;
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
