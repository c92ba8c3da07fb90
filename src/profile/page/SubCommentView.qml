import QtQuick
import News.Core
import News.Profile

// A numbered reply below one of the reader's own comments.
NewSubCommentView {
    required property myCommentEntry entry

    width: 266
    record: entry.words
    onAnswered: entry.respond()
}
