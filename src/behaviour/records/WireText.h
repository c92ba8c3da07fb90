#pragma once

#include <QDateTime>
#include <QStringList>

// The texts that the behaviour service receives. Order, blanks and commas are part of what it expects.
namespace WireText {

// The names under which a kind of list travels.
struct ListNames
{
    QLatin1StringView head; // inside the packed text
    QLatin1StringView body; // around it
};
inline constexpr ListNames sessions{"BehaviourSessionDTO"_L1, "behaviourSessions"_L1};
inline constexpr ListNames locations{"BehaviourLocationDTO"_L1, "behaviourLoations"_L1};
inline constexpr ListNames operates{"BehaviourOperateDTO"_L1, "behaviourOperates"_L1};

// `"key" : "value"`, with the value escaped; and the same with a text that is JSON already.
QString member(QLatin1StringView key, const QString &value);
QString rawMember(QLatin1StringView key, const QString &json);
QString object(const QStringList &members);

QString envelope(const ListNames &names, const QStringList &elements);
QString body(const ListNames &names, const QByteArray &base64);
QByteArray gzipBase64(const QByteArray &bytes);
// The body of an envelope, compressed.
QString packed(const ListNames &names, const QString &envelope);

// The moment moved by its zone's offset, so that it shows the local figures when it is written as UTC.
QDateTime shifted(const QDateTime &moment);
// "2024-05-01 10:20:30 +0000"
QString dateText(const QDateTime &moment);
QString recordTimeOfNow();

} // namespace WireText
