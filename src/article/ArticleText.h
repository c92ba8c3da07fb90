#pragma once

#include <QObject>

struct BSAPIResponse;

// The page text of one article: at once when the phone has it, from the platform otherwise.
class ArticleText : public QObject
{
    Q_OBJECT
public:
    explicit ArticleText(const QString &newsId) : m_newsId(newsId) {}

    void load();
    // Asks the platform, and keeps what it answers.
    void request();
    // False as long as the phone's own text is enough.
    bool wasRequested() const { return m_requested; }

Q_SIGNALS:
    void arrived(const QString &html);
    void failed(bool deleted);

private:
    void getNewsDetailHtmlAddressCallBack(const BSAPIResponse &response, bool withPictures);
    void store(const QString &html) const;

    QString m_newsId;
    QString m_pictureless; // the stored page, when it was fetched without its pictures
    bool m_requested = false;
};
