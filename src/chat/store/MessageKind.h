#pragma once

#include <QString>

// What a message is, by the number that its document has for it. Peers may send any other number, and get an
// answer from every rule below.
enum class MessageKind : int { Text = 1, Voice = 2, Picture = 3, Goods = 4, TradeCard = 60 };

namespace MessageKinds {

// The MessageMark that stands before its content in the store. Words have none.
QLatin1StringView mark(MessageKind kind);
MessageKind ofMarked(const QString &content);
// Whether the store keeps it as words, which may begin like a marked content.
inline bool isText(MessageKind kind) { return mark(kind).isEmpty(); }

// What the lists show of it; null for what changes nothing there.
QString preview(MessageKind kind, const QString &text);

} // namespace MessageKinds
