#pragma once

#include <QJsonArray>
#include <QString>

namespace platform {

// The records of an upload, or why it has none.
struct Unpacked
{
    // The body has the Base64 of a gzip stream under its key; that holds JSON with a list under the head.
    // Everything is read strictly.
    static Unpacked from(const QByteArray &body, const QString &key, const QString &head);

    QString fault = {};
    QByteArray text = {}; // as it was before it was packed
    QJsonArray records = {};
};

} // namespace platform
