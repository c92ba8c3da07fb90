/*
 * Drives the setting of one row and reckons its height. layOut calls the steps from top to bottom,
 * and the order matters: setReplyArea starts from m_actionTop, and setHeight reads the frames,
 * comments and name line that the steps before it left in the members. Outside the timeline the
 * height follows the ruled sum, unless the reply area or the bubble reaches as low.
 */
#include "PostTypesetter.h"

#include <square/data/HDCommonCore.h>
#include <square/data/HDUserDefault.h>

// Keeps references, so the row must outlive the typesetter. A post without a user id is nobody's
// own, even where the reader's id is empty too.
PostTypesetter::PostTypesetter(const PostRow &row)
    : m_row(row), m_post(row.post),
      m_isOwn(!m_post.userid.isEmpty() && m_post.userid == HDUserDefault::userId())
{
}

PostLayout PostTypesetter::layOut()
{
    constexpr double emptyRow = 5;
    if (inTimeline() && isEmpty()) return {.separator = {{left, -1, 320 - left, 1}}, .height = emptyRow};
    inTimeline() ? setDate() : setAuthor();
    setText();
    isLink() ? setLinkBox() : setPhotos();
    setActionRow();
    if (hasReplies()) setReplyArea();
    setHeight();
    return m_layout;
}

bool PostTypesetter::isEmpty() const
{
    return std::ranges::all_of(QStringList{m_post.content, m_post.smphoto_url, m_post.appId, m_post.label},
                               [](const QString &text) { return HDCommonCore::isBlankString(text); });
}

void PostTypesetter::setHeight()
{
    const QRectF replies = m_layout.replyArea.frame;
    // With replies this ends 12 below their area, as that area starts at m_actionTop + 28.
    const double ownHeight = m_actionTop + 20 + replies.height() + 20;
    if (inTimeline()) {
        m_layout.separator = {{left, ownHeight - 1, 320 - left, 1}};
        m_layout.height = ownHeight + 5;
        return;
    }
    m_layout.ruledHeight = ruledText() + ruledMedia() + 40 + ruledReplies();
    const double lowest = qMax(replies.bottom(), m_layout.bubble.frame.bottom());
    m_layout.height = lowest < m_layout.ruledHeight ? m_layout.ruledHeight : ownHeight;
    if (inFeed()) m_layout.separator = {{0, m_layout.height - 1, 320, 1}};
}

double PostTypesetter::ruledText() const
{
    if (!m_layout.text.piece.isShown()) return 30;
    const double height = m_layout.text.content.height();
    return onDetailPage() ? height + 45 : 30 + height + 5 + m_layout.allContent.frame.height();
}

double PostTypesetter::ruledMedia() const
{
    if (isLink()) {
        const bool bare = HDCommonCore::isBlankString(m_post.data.photoURL) &&
                          HDCommonCore::isBlankString(m_post.data.title);
        return bare ? 0 : 61;
    }
    const qsizetype count = thumbnails().size();
    // No photo gives 0, one gives 160, and four take two lines of three: 79 * 2 + 6 = 164.
    return count < 2 ? 160 * count : 79 * ((count + 2) / 3) + 6;
}

double PostTypesetter::ruledReplies() const
{
    if (!hasReplies()) return 0;
    const qsizetype icons = m_layout.praiserIcons.size();
    const double praises = inFeed()    ? m_lastNameLine + 10
                           : icons > 0 ? 10 + 40 * ((icons - 1) / iconsInLine)
                                       : 0;
    double comments = m_layout.comments.isEmpty() ? 0 : 5;
    for (const PostWords &comment : m_layout.comments) comments += comment.content.height() + 1;
    if (inFeed() && m_layout.comments.size() == shownComments) comments += 15;
    return 6 + praises + comments + 5;
}
