/*
 * Places what stands under the action row: the arrow, the praisers, the comments and the line that
 * leads to more. setReplyArea works downwards from m_actionTop, which must be set by then, and
 * adds up the heights that its steps return. It needs a praise or a comment, which layOut checks
 * before the call. setHeight later reads the frames left in m_layout.
 */
#include "PostTexts.h"
#include "PostTypesetter.h"

#include <kit/text/Values.h>
#include <square/data/HDCommonCore.h>
#include <square/text/SquareText.h>

namespace {

// A name that runs from the right keeps its comma behind it.
QString beforeComma(const QString &name)
{
    // The two isolate marks keep the name's direction from spreading to the comma.
    return name.isRightToLeft() ? u"\u2068%1\u2069,"_s.arg(name) : name + u',';
}

} // namespace

void PostTypesetter::setReplyArea()
{
    m_layout.arrow = {{left + 6, m_actionTop + 22, 15, 6}};
    const double top = m_layout.arrow.frame.bottom();
    const bool hasComments = !m_post.comments.isEmpty();
    double height = 0, commentsTop = top;
    if (!m_post.supports.isEmpty()) {
        const QPointF corner(left + 5, top - 5);
        height = onDetailPage() ? setPraiserIcons(corner) : setPraiserNames(corner);
        commentsTop = corner.y() + height;
        if (hasComments) m_layout.divider = {{left, commentsTop, columnWidth, 1}};
    }
    // Praises end at commentsTop, which is 5 above top + height, so the 5 added here makes the
    // comments begin exactly at top + height. Without praises the 5 is a margin under the arrow.
    height += setComments(commentsTop + 5);
    const bool hasMore =
        Values::flag(QVariant(m_post.hasMoreComment)) || m_post.comments.size() > m_layout.comments.size();
    if (hasMore && !onDetailPage()) {
        m_layout.moreComment = {
            {left, top + height + 10, columnWidth, 10}, u"查看更多评论"_s, Tap::MoreComments};
        height += 20;
    }
    m_layout.replyArea = {{left, top, columnWidth, height + (hasComments ? 10 : 2)}};
}

// All names, or four and the count.
QList<PostPiece> PostTypesetter::praiserEntries() const
{
    constexpr qsizetype mostNames = 4;
    const qsizetype count = m_post.supports.size(), named = qMin(count, mostNames);
    QList<PostPiece> entries;
    for (int index = 0; index < named; ++index) {
        const HDOrgUserInfoShortDTO &user = m_post.supports[index].userinfo;
        const QString name = PostTexts::name(inFeed() ? HDCommonCore::strNameISUser(user) : user.name);
        entries << PostPiece{{}, index + 1 < named ? beforeComma(name) : name, Tap::PraiserName, index};
    }
    // The count is of all praisers: with six, four names are followed by a 6, not a 2.
    if (count > named) entries << PostPiece{{}, u"等%1位好友觉得很赞"_s.arg(count), Tap::MoreComments};
    return entries;
}

double PostTypesetter::setPraiserNames(const QPointF &corner)
{
    constexpr double lineWidth = 233;
    m_layout.heart = {QRectF(2, inFeed() ? 12 : 10, 12, 12).translated(corner)};
    m_layout.praiserNames = praiserEntries();
    // last() needs a praiser, which setReplyArea makes sure of before the call.
    QPointF pen(25, m_layout.praiserNames.last().tap == Tap::MoreComments ? 5 : 8);
    for (PostPiece &entry : m_layout.praiserNames) {
        const double width = PostTexts::width(entry.text, 14, lineWidth);
        if (pen.x() + width > lineWidth) pen = {0, pen.y() + 25};
        entry.frame = {corner + pen, QSizeF(width, 20)};
        pen.rx() += width;
    }
    m_lastNameLine = pen.y();
    return pen.y() + 20;
}

double PostTypesetter::setPraiserIcons(const QPointF &corner)
{
    constexpr double step = 40;
    m_layout.heart = {QRectF(2, 22, 12, 12).translated(corner)};
    for (int index = 0; index < m_post.supports.size(); ++index) {
        const HDOrgUserInfoShortDTO &user = m_post.supports[index].userinfo;
        // The quotient is taken in whole numbers: the seventh icon, index 6, gets column 1 and row
        // 1, so x is 65 and y is 50.
        const QRectF frame(25 + step * (index % iconsInLine), 10 + step * (index / iconsInLine), 35, 35);
        m_layout.praiserIcons << PostPiece{frame.translated(corner), PostTexts::name(user.name),
                                           Tap::PraiserIcon, index, user.headerIcon};
    }
    return step * ((m_post.supports.size() - 1) / iconsInLine + 1) + 10;
}

double PostTypesetter::setComments(double top)
{
    const qsizetype count = inFeed() ? qMin(m_post.comments.size(), shownComments) : m_post.comments.size();
    double height = 0;
    for (int index = 0; index < count; ++index) {
        const HDNoticeComment &comment = m_post.comments[index];
        const HDOrgUserInfoShortDTO &user = comment.userinfo;
        const QString name = PostTexts::name(inTimeline() ? HDCommonCore::strNameISUser(user) : user.name);
        const RichText line = SquareText::comment(name, PostTexts::shown(comment.content), comment.userid);
        const QRectF frame({left + 5, top + height}, line.size());
        m_layout.comments << PostWords{{frame, {}, onDetailPage() ? Tap::Nowhere : Tap::Commenter, index},
                                       line};
        height += line.height();
    }
    return height;
}
