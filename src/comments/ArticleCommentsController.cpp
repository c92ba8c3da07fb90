/*
 * Keeps the threads under an article in m_comments and turns them into rows. They come from two
 * sides: addComment() fetches the newest ones once, and sendMessage() adds what the platform has
 * accepted, as a new thread or as a reply inside one. The two may finish in either order, so both
 * check ids to avoid showing a comment twice. Each change to the threads ends in showComments(),
 * which rebuilds the rows and reports a new height.
 */
#include "ArticleCommentsController.h"

#include "CheckAllCommentViewController.h"

#include <core/records/Records.h>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/Values.h>

namespace {

constexpr int mostComments = 20, mostReplies = 20;

UserMessage profile() { return UserControl::currentUserMessage().value_or(UserMessage()); }

// The name in the profile of whoever is logged in, when it is the name of this user.
QString ownName(const QString &userId)
{
    return UserControl::hasCerUserLogin() && userId == UserControl::userId() ? profile().userName : QString();
}

void fillName(Comment &entry)
{
    if (entry.userName.isEmpty()) entry.userName = ownName(entry.userId);
}

// The reader's own picture, else the one that stands beside another comment of the same writer.
void fillPhoto(Comment &comment, const QList<Comment> &others)
{
    const QString own = comment.userId == UserControl::userId() ? profile().userHeadUrl : QString();
    if (!own.isEmpty()) comment.userPhoto = own;
    for (const Comment &other : others)
        if (comment.userPhoto.isEmpty() && other.userId == comment.userId)
            comment.userPhoto = other.userPhoto;
}

// Who was answered: the platform may leave the name out.
QString answeredName(const Comment &thread, const QString &userId)
{
    if (const QString own = ownName(userId); !own.isEmpty()) return own;
    QString name = userId == thread.userId ? thread.userName : QString();
    // The loop does not stop at the first match: the last reply by this user decides, even over
    // the name at the head of the thread.
    for (const Comment &reply : thread.arrReplyComments)
        if (reply.userId == userId) name = reply.userName;
    return name;
}

} // namespace

ArticleCommentsController::ArticleCommentsController(const News &news, InputBoxView *bar)
    : ArticleComments(u"News/Comments/ArticleCommentsView.qml"_s), m_news(news), m_bar(bar),
      m_composer(news.newsId)
{
    m_composer.setBar(bar);
}

void ArticleCommentsController::addComment()
{
    // The mark is set before the request goes out, so a second call does nothing, whether the
    // first is still on its way, has been answered or has failed.
    if (std::exchange(m_hasAsked, true)) return;
    NetEngine::sharedInstance()->cqQueryNewsComments(
        m_news.newsId, {}, mostComments, mostReplies, NetEngine::newestFirst, this,
        [this](const BSAPIResponse &response) { querynewsCmtCallback(response); });
}

// What the reader has sent while the answer was on its way stays on top.
void ArticleCommentsController::querynewsCmtCallback(const BSAPIResponse &response)
{
    if (response.retCode != BSAPIResponse::Success) return;
    QList<Comment> received = recordList<Comment>(response.jsonResponse[u"NewsInfoDTOs"], mostComments);
    for (Comment &comment : received) fillName(comment);
    // What the answer also holds is removed here and comes back in the received order. If A was
    // sent meanwhile and the answer is B, C, the list becomes A, B, C; if the answer is A, B, C,
    // it becomes the same and A is not doubled.
    m_comments.removeIf([&](const Comment &sent) { return commentIn(received, sent.commentId) != nullptr; });
    m_comments.append(received);
    if (!m_comments.isEmpty())
        setCount(qMax(m_commentCount, Values::int32(response.jsonResponse[u"CommentCount"])));
    showComments();
}

void ArticleCommentsController::setCount(int count)
{
    m_commentCount = count;
    m_bar->commentBut()->setTitle(QString::number(count));
}

void ArticleCommentsController::showComments()
{
    m_rows.replace(commentRows(m_comments, CommentSetting::UnderArticle));
    double height = 0;
    for (const CommentRow &row : m_rows.records()) height += row.height;
    // The new height is stored before the signal, so whoever hears it reads the right value from
    // contentHeight(). An unchanged height sends nothing.
    if (std::exchange(m_height, height) != height) Q_EMIT contentHeightChanged();
}

void ArticleCommentsController::fold(const QString &commentId)
{
    Comment *comment = commentIn(m_comments, commentId);
    if (!comment) return;
    comment->status = !comment->status;
    showComments();
}

void ArticleCommentsController::huiFuCLick(const QString &commentId)
{
    // A comment is the head of its own thread, so it is passed both as the entry to answer and as
    // the thread.
    if (const Comment *comment = commentIn(m_comments, commentId)) answer(*comment, *comment);
}

void ArticleCommentsController::replyBtnClicked(const QString &commentId, const QString &replyId)
{
    Comment *thread = commentIn(m_comments, commentId);
    if (!thread) return;
    if (const Comment *reply = commentIn(thread->arrReplyComments, replyId)) answer(*reply, *thread);
}

void ArticleCommentsController::answer(const Comment &entry, const Comment &thread)
{
    // The thread's id goes along even when one of its replies is answered, since replies lie side
    // by side in one list. subCommentsendCmtCallback() later finds the thread by it.
    m_composer.redirect(CommentTarget::reply(m_news.newsId, entry, thread.commentId));
    m_composer.open();
    // An answer carries no place; the button returns when the message is sent, or when the
    // keyboard is hidden with no answer chosen.
    m_bar->setLocationBtnHidden(true);
}

// Whom the reader chose to answer stays chosen.
void ArticleCommentsController::hiddenKeyBoard()
{
    if (!m_bar->isFirstResponder()) return;
    if (!m_composer.target().isReply()) m_bar->setLocationBtnHidden(false);
    m_bar->resignFirstResponder();
}

void ArticleCommentsController::sendMessage(const QString &text)
{
    // The target is copied now because the composer is turned back to the article below, before
    // the platform answers. Read later, it would make every reply look like a comment on the
    // article.
    m_composer.send(text, {}, [this, target = m_composer.target()](const std::optional<Comment> &sent) {
        // A place that the bar shows now is that of the next comment.
        if (!target.isReply() && !m_bar->locationView()->isShown()) m_bar->setPlacemark({});
        if (sent) target.isReply() ? subCommentsendCmtCallback(*sent, target) : sendCmtCallback(*sent);
    });
    m_composer.redirect({m_news.newsId});
    m_bar->setLocationBtnHidden(false);
}

void ArticleCommentsController::sendCmtCallback(Comment comment)
{
    fillPhoto(comment, m_comments);
    fillName(comment);
    // The first load may have brought this comment already, and then it keeps its place there.
    if (!commentIn(m_comments, comment.commentId)) m_comments.prepend(comment);
    setCount(comment.commentCount);
    showComments();
}

void ArticleCommentsController::subCommentsendCmtCallback(Comment reply, const CommentTarget &target)
{
    // The count is for the whole article and holds even if the thread is not in the list.
    setCount(reply.commentCount);
    Comment *thread = commentIn(m_comments, target.parentId);
    if (!thread) return;
    // Set outright and not flipped as in fold(), so the thread ends in the same state whatever it
    // was before.
    thread->status = true;
    // This comes before the names, since answeredName() looks up the user by this id.
    reply.replyUserId = target.toUserId;
    fillName(reply);
    if (reply.replyUserName.isEmpty()) reply.replyUserName = answeredName(*thread, reply.replyUserId);
    thread->arrReplyComments.append(reply);
    showComments();
}

void ArticleCommentsController::readAllComment()
{
    // The way to the next screen leads through the article's bar; while that has no navigation
    // controller, the tap does nothing.
    if (NavigationController *navigation = m_bar->navigationController())
        navigation->push(new CheckAllCommentViewController(m_news));
}
