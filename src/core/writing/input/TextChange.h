#pragma once

#include <QString>

// One edit of a text: so many UTF-16 units from a start give way to others.
struct TextChange
{
    qsizetype start = 0, length = 0;
    QString inserted = {};

    bool operator==(const TextChange &) const = default;

    // The smallest edit that makes the one text of the other and leaves the caret there.
    static TextChange between(const QString &before, const QString &after, qsizetype caret);

    bool isDeletion() const { return inserted.isEmpty(); }
    qsizetype end() const { return start + length; }
    // Behind what it inserts.
    qsizetype caret() const { return start + inserted.size(); }
    QString appliedTo(const QString &text) const { return text.left(start) + inserted + text.mid(end()); }
};
