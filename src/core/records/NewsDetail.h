/*
 * Holds a whole article as a plain value for QML: its key data, its page text, and its authors and
 * attachments as nested records. It is filled in one step from a JSON object, or left at the
 * defaults when there is none.
 */
#pragma once

#include "Attachment.h"

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <core/records/people/Author.h>

// An article as the phone keeps it, with its page text, authors and attachments.
struct NewsDetail
{
    Q_GADGET
    QML_VALUE_TYPE(newsDetailRecord)
    Q_PROPERTY(bool isPraises MEMBER isPraises)
    Q_PROPERTY(int publishMethod MEMBER publishMethod)
    Q_PROPERTY(QString newsId MEMBER newsId)
    Q_PROPERTY(QString content MEMBER content)
    Q_PROPERTY(int viewCount MEMBER viewCount)
    Q_PROPERTY(QList<Author> arrAuthors MEMBER arrAuthors)
    Q_PROPERTY(QString createdDate MEMBER createdDate)
    Q_PROPERTY(int isFavorites MEMBER isFavorites)
    Q_PROPERTY(QString newsTitle MEMBER newsTitle)
    Q_PROPERTY(QList<Attachment> arrAttachments MEMBER arrAttachments)
    Q_PROPERTY(QString newsUrl MEMBER newsUrl)
    Q_PROPERTY(QString newsPhoto MEMBER newsPhoto)
    Q_PROPERTY(QString modifiedOn MEMBER modifiedOn)
    Q_PROPERTY(QString contentSourse MEMBER contentSourse)

public:
    NewsDetail() = default;
    explicit NewsDetail(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static NewsDetail from(const QJsonValue &value)
    {
        // A reply of the wrong kind is not reported; it shows only in the unset fields, such as an
        // empty newsId.
        return value.isObject() ? NewsDetail(value.toObject()) : NewsDetail();
    }
    // Goes through the authors and attachments as well, in order, so the same entries in another
    // order make two records unequal.
    bool operator==(const NewsDetail &) const = default;

    bool isPraises = false;
    // Read from the same key as in News, where 0 is an article and 1 a photo set.
    int publishMethod = 0;
    QString newsId;
    // Not the page text, which is in contentSourse.
    QString content;
    int viewCount = 0;
    QList<Author> arrAuthors;
    QString createdDate;
    // A number where isPraises is a flag, so code that sets or compares it must not expect a bool.
    int isFavorites = 0;
    QString newsTitle;
    QList<Attachment> arrAttachments;
    QString newsUrl;
    QString newsPhoto;
    QString modifiedOn;
    QString contentSourse; // the page text
};
