#pragma once

#include <QJsonObject>
#include <QPointer>
#include <kit/dialogs/Alert.h>

class AppDelegate;

// What the publisher pushes: news of a column, which may raise the article alert, changed columns, and
// comments or other things that are new on the reader's own page.
class BusinessMessages : public QObject
{
    Q_OBJECT
public:
    explicit BusinessMessages(AppDelegate &app) : m_app(app) {}
    ~BusinessMessages() override;

    void getMessageFromSocketWithMessage(const QVariantMap &message);
    // The item that a notification opened last: no alert announces it again.
    void setCurrentNewsID(const QString &newsId) { m_currentNewsID = newsId; }

private:
    void follow(const QJsonObject &body);
    void columnNews(const QJsonObject &body);
    bool mayAnnounce(const QJsonObject &body) const;
    void showArticleAlert(const QJsonObject &body);
    void alertDismissed(int button);
    void newComments(qint64 number);
    void newOnOwnPage(const QString &text, const QString &detail);

    AppDelegate &m_app;
    QPointer<Alert> m_alert;
    QJsonObject m_pushDic; // the newest message behind the alert
    QString m_currentNewsID;
};
