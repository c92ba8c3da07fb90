#pragma once

#include <QObject>
#include <QRectF>
#include <QString>
#include <QtQmlIntegration/qqmlintegration.h>

// The red mark with a number of unread messages. One without a frame is not shown.
struct ChatBadge
{
    Q_GADGET
    QML_VALUE_TYPE(chatBadge)
    Q_PROPERTY(QString text MEMBER text)
    Q_PROPERTY(QRectF frame MEMBER frame)
public:
    enum class Cap { At99, None };

    // At the corner of a row's photo; 0 is a dot.
    static ChatBadge onPhoto(int count, Cap cap = Cap::At99);
    // Behind the title of a tab; 0 is none.
    static ChatBadge onTab(int count);
    bool operator==(const ChatBadge &) const = default;

    QString text;
    QRectF frame;
};
