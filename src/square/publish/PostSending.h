#pragma once

#include "HDSelectImage.h"

#include <QJsonValue>
#include <QStringList>
#include <core/state/PresentUser.h>
#include <square/data/records/HDNoticeMain.h>

// One attempt to publish a post: the network's test, the photos one after the other, the post. It tells one
// outcome and then deletes itself; it ends with its parent.
class PostSending : public QObject
{
    Q_OBJECT
public:
    PostSending(const QString &content, const ChosenPhotos &photos, QObject *parent);
    void start();
    // Whether the post itself has gone out. Until then the attempt can be deleted, and nothing is published.
    bool isPosting() const { return m_isPosting; }

    // [{"Topic": "#…#"}] for every topic of the text, or null.
    static QJsonValue splitTopics(const QString &text);

Q_SIGNALS:
    // The post has its id and time only.
    void published(const HDNoticeMain &post, bool lacksPhotos);
    // In words for the reader; none for a request that got no answer.
    void failed(const QString &reason);

private:
    void uploadImages(ChosenPhotos photos);
    void postPublicRequest();
    void answered(const QJsonValue &reply);
    void fail(const QString &reason);

    QString m_content;
    ChosenPhotos m_photos;
    QStringList m_imageUrls;
    PresentUser m_user; // nobody else publishes it
    bool m_isPosting = false;
};
