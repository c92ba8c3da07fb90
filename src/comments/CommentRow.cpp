/*
 * Turns comment records into rows whose offsets and heights are worked out beforehand. The text is
 * built first, because the place of the time, that of the replies and the whole height start from
 * its measured height; each visible reply then adds its own. A row does not follow its record:
 * after a change such as unfolding, a new one has to be made.
 */
#include "CommentRow.h"

#include <cmath>
#include <core/formats/DotNetDateFormat.h>
#include <core/writing/text/CommentText.h>

namespace {

constexpr double textTop = 20, belowText = 5, foldButton = 30;

// What a setting adds to the height of a comment's text, in points.
struct Spacing
{
    double labelExtra;
    double placeLine;    // by which a place moves the time down
    double place;        // by which it makes the comment higher
    double aboveReplies; // from the comment's top, without its text
    double belowReplies;
};

Spacing spacingOf(CommentSetting setting)
{
    return setting == CommentSetting::UnderArticle ? Spacing{2, 18, 20, 45, 1} : Spacing{1, 15, 15, 48, 10};
}

} // namespace

CommentRow::CommentRow(const Comment &comment, CommentSetting setting)
    : commentId(comment.commentId), photo(comment.userPhoto),
      place(comment.geographicInformation.simplified()),
      time(DotNetDateFormat::dateDescriptionFromDotNetDateFormatString(comment.commentTime)),
      folds(comment.arrReplyComments.size() > seenWhenFolded), unfolded(comment.status)
{
    const Spacing spacing = spacingOf(setting);
    text = CommentText::comment(comment.userName, comment.content, {.labelExtra = spacing.labelExtra});
    // With AllComments, a text 40.6 high and a place, the time stands at 20 + 40.6 + 5 + 15 = 80.6
    // and the replies at 40 + 48 + 15 = 103. The height is then 103 + 10, and 30 more if the
    // comment folds, before the replies are added.
    timeTop = textTop + text.height() + belowText + (place.isEmpty() ? 0 : spacing.placeLine);
    repliesTop = std::floor(text.height()) + spacing.aboveReplies + (place.isEmpty() ? 0 : spacing.place);
    height = repliesTop + spacing.belowReplies + (folds ? foldButton : 0);
    // A length of -1 takes all replies; of five, a folded comment takes the first three.
    for (const Comment &reply : comment.arrReplyComments.mid(0, unfolded ? -1 : seenWhenFolded)) {
        replies.append(setting == CommentSetting::UnderArticle
                           ? ReplyRow::underArticle(reply)
                           : ReplyRow::numbered(reply, int(replies.size()) + 1));
        height += replies.last().height;
    }
}

QVariantList CommentRow::replyValues() const
{
    QVariantList values;
    for (const ReplyRow &reply : replies) values.append(QVariant::fromValue(reply));
    return values;
}

QList<CommentRow> commentRows(const QList<Comment> &comments, CommentSetting setting)
{
    QList<CommentRow> rows;
    for (const Comment &comment : comments) rows.append(CommentRow(comment, setting));
    return rows;
}

Comment *commentIn(QList<Comment> &comments, const QString &commentId)
{
    const auto found = std::ranges::find(comments, commentId, &Comment::commentId);
    // An empty id finds nothing, even where an entry has none. The pointer holds only until the
    // list is changed.
    return found == comments.end() || commentId.isEmpty() ? nullptr : &*found;
}
