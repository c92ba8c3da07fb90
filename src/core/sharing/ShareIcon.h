#pragma once

#include <QByteArray>
#include <QSize>
#include <QString>
#include <functional>

class QObject;

// The picture that goes with a share. Without an address it is the app's icon.
struct ShareIcon
{
    bool operator==(const ShareIcon &) const = default;

    // As PNG, made off the main thread; no bytes when the picture cannot be had.
    void load(QObject *context, std::function<void(const QByteArray &png)> done) const;

    QString address;
    QSize stretchedTo = {}; // none: as large as it comes
};
