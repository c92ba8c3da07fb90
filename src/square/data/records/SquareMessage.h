#pragma once

#include "StoredPosts.h"

#include <optional>

struct ZVMessageEntity;

// A pushed message that tells of a comment on one of the reader's posts, or of a praise.
struct SquareMessage
{
    enum Type { Comment = 1, Praise = 2 };

    QJsonObject body;

    // None for a push that is not the square's, or cannot be read.
    static std::optional<SquareMessage> of(const ZVMessageEntity &push);

    // A member of its "Content".
    QString text(QStringView key) const;
    qint64 type() const;
    QString postId() const { return text(u"KQSInfoId"); }
    // Of its sender: a web address, or none.
    QString icon() const;
    // For the list of new messages, which lies among the settings: without nulls, and with no more of a text
    // than it shows.
    SquareMessage asListed() const;

    // What the store keeps of it.
    HDCSquareComment comment() const;
    HDCSquareSupport support() const;

    bool operator==(const SquareMessage &) const = default;
};
