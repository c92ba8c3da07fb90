#pragma once

#include <QObject>

struct BSAPIResponse;

// The page text of one article: at once when the phone has it, from the platform otherwise.
class ArticleText : public QObject
{
    Q_OBJECT
public:
    ArticleText(const QString &newsId, QObject *parent) : QObject(parent), m_newsId(newsId) {}

    void load();
    // Asks the platform, and keeps what it answers.
    void request();

Q_SIGNALS:
    void arrived(const QString &html);
    void failed(bool deleted);

private:
    void getNewsDetailHtmlAddressCallBack(const BSAPIResponse &response, bool withPictures);
    void store(const QString &html) const;

    QString m_newsId;
    QString m_pictureless; // the stored page, when it was fetched without its pictures
};
