/*
 * Derives the rules for each kind from its number: `mark` gives what precedes the content in the
 * store, and `ofMarked` reads it back.
 */
#include "MessageKind.h"

#include "ChatNames.h"
#include "ChatTexts.h"

QLatin1StringView MessageKinds::mark(MessageKind kind)
{
    switch (kind) {
    case MessageKind::Voice:
        return MessageMarks::voice;
    case MessageKind::Picture:
        return MessageMarks::picture;
    case MessageKind::Text:
    case MessageKind::Goods:
    case MessageKind::TradeCard:
        break;
    }
    // Words, goods, trade cards and numbers outside the enum have no mark, so `isText` holds for
    // them.
    return {};
}

MessageKind MessageKinds::ofMarked(const QString &content)
{
    for (const MessageKind kind : {MessageKind::Voice, MessageKind::Picture})
        if (content.startsWith(mark(kind))) return kind;
    // Goods and trade cards come back as `Text` too, since no mark tells them apart.
    return MessageKind::Text;
}

QString MessageKinds::preview(MessageKind kind, const QString &text)
{
    switch (kind) {
    case MessageKind::Text:
        return ChatPreview::of(text);
    case MessageKind::Voice:
        return ChatPreview::voice();
    case MessageKind::Picture:
    case MessageKind::Goods:
        return ChatPreview::picture();
    case MessageKind::TradeCard:
        break;
    }
    // Null for a trade card and for an unlisted number.
    return {};
}
