#pragma once

#include "FeedbackEntry.h"

#include <QRectF>
#include <QtQmlIntegration/qqmlintegration.h>
#include <core/writing/text/RichText.h>

// One row of the conversation, ready to show: the user's words on the right, an answer on the left.
struct ZVFBMessageFrame
{
    Q_GADGET
    QML_VALUE_TYPE(feedbackBubble)
    Q_PROPERTY(bool isReply MEMBER isReply)
    Q_PROPERTY(RichText content MEMBER content)
    Q_PROPERTY(QString time MEMBER time)
    Q_PROPERTY(QRectF contentF MEMBER contentF)
    Q_PROPERTY(QPointF textPlace MEMBER textPlace)
    Q_PROPERTY(QRectF timeF MEMBER timeF)
    Q_PROPERTY(double cellHeight MEMBER cellHeight)
public:
    static ZVFBMessageFrame of(const ZVFBMessage &message, const QString &feedbackId, double screenWidth);
    bool operator==(const ZVFBMessageFrame &) const = default;

    QString feedbackId;
    bool isReply = false;
    RichText content; // as it was written: no links, no emoticon codes
    QString time;
    QRectF contentF;              // the bubble, in its row
    QPointF textPlace;            // in the bubble
    QRectF timeF;                 // in the bubble
    bool ifSpecialHandle = false; // the bubble is wider than its text, to hold the time
    double cellHeight = 0;
};
