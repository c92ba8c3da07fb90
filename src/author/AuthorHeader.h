#pragma once

#include "AuthorProfile.h"

#include <QObject>
#include <QRectF>
#include <QtQmlIntegration/qqmlintegration.h>

// One line of words, and its place in the header.
struct AuthorLabel
{
    Q_GADGET
    QML_VALUE_TYPE(authorLabel)
    Q_PROPERTY(QString text MEMBER text)
    Q_PROPERTY(QRectF frame MEMBER frame)
public:
    bool operator==(const AuthorLabel &) const = default;

    QString text;
    QRectF frame;
};

// What stands above an author's items, laid out once for its height and for drawing.
struct AuthorHeader
{
    Q_GADGET
    QML_VALUE_TYPE(authorHeader)
    Q_PROPERTY(QString picture MEMBER picture)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QList<AuthorLabel> lines MEMBER lines)
    Q_PROPERTY(QList<AuthorLabel> tags MEMBER tags)
    Q_PROPERTY(double height MEMBER height)
public:
    AuthorHeader() = default;
    explicit AuthorHeader(const AuthorProfile &profile);

    QString picture;
    QString name;
    QList<AuthorLabel> lines;
    QList<AuthorLabel> tags; // the frame is the badge's
    double height = 167;     // it ends with the bar that counts the items
};
