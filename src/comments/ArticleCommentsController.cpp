#include "ArticleCommentsController.h"

#include "CheckAllCommentViewController.h"

#include <core/InputBoxView.h>
#include <core/NetEngine.h>
#include <core/Records.h>
#include <core/UserControl.h>
#include <kit/NavigationController.h>
#include <kit/Values.h>

namespace {

// The name in the profile of whoever is logged in, when it is the name of this user.
QString ownName(const QString &userId)
{
    const bool own = UserControl::hasCerUserLogin() && userId == UserControl::userId();
    return own ? UserControl::currentUserMessage().value_or(UserMessage()).userName : QString();
}

void fillName(Comment &comment)
{
    if (comment.userName.isEmpty()) comment.userName = ownName(comment.userId);
    if (comment.userName.isEmpty()) comment.userName = QStringLiteral("匿名");
}

// Who was answered: the platform may leave the name out.
QString answeredName(const Comment &thread, const QString &userId)
{
    if (const QString own = ownName(userId); !own.isEmpty()) return own;
    QString name = userId == thread.userId ? thread.userName : QString();
    for (const Comment &reply : thread.arrReplyComments)
        if (reply.userId == userId) name = reply.userName;
    return name;
}

} // namespace

ArticleCommentsController::ArticleCommentsController()
    : ArticleComments(QStringLiteral("News/Comments/ArticleCommentsView.qml"))
{
}

// What was written and not sent is there again when the article is opened the next time.
ArticleCommentsController::~ArticleCommentsController()
{
    CommentSender::instance().keep(m_target, m_written);
}

void ArticleCommentsController::addComment(const News &news, InputBoxView *bar)
{
    if (m_bar) return;
    m_news = news;
    m_target = {news.newsId};
    m_bar = bar;
    connect(bar, &InputBoxView::editingBegan, this, &ArticleCommentsController::restoreText);
    connect(bar, &InputBoxView::textChanged, this, [this] { m_written = m_bar->text(); });
    NetEngine::sharedInstance()->cqQueryNewsComments(
        news.newsId, {}, 20, 20, 1, this,
        [this](const BSAPIResponse &response) { querynewsCmtCallback(response); });
}

void ArticleCommentsController::querynewsCmtCallback(const BSAPIResponse &response)
{
    if (response.retCode != BSAPIResponse::Success) return;
    const QJsonObject body = response.jsonResponse.toObject();
    const QList<Comment> sentMeanwhile = m_comments;
    m_comments = recordList<Comment>(body[u"NewsInfoDTOs"]);
    for (Comment &comment : m_comments) fillName(comment);
    for (const Comment &sent : sentMeanwhile)
        if (!find(sent.commentId)) m_comments.prepend(sent);
    if (!m_comments.isEmpty()) setCount(Values::int32(body[u"CommentCount"]));
    refresh();
}

Comment *ArticleCommentsController::find(const QString &commentId)
{
    const auto found = std::find_if(m_comments.begin(), m_comments.end(),
                                    [&](const Comment &comment) { return comment.commentId == commentId; });
    return found == m_comments.end() ? nullptr : &*found;
}

void ArticleCommentsController::setCount(int count)
{
    m_commentCount = count;
    if (m_bar) m_bar->commentBut()->setTitle(QString::number(count));
    Q_EMIT commentCountChanged();
}

void ArticleCommentsController::refresh()
{
    m_rows.replace(commentRows(m_comments, CommentRow::Where::UnderArticle));
    double height = 0;
    for (const CommentRow &row : m_rows.records()) height += row.height;
    if (std::exchange(m_height, height) != height) Q_EMIT contentHeightChanged();
}

void ArticleCommentsController::fold(int row)
{
    m_comments[row].status = !m_comments[row].status;
    refresh();
}

void ArticleCommentsController::huiFuCLick(int row)
{
    const Comment &comment = m_comments[row];
    answer(CommentTarget::reply(m_news.newsId, comment, comment.commentId));
}

void ArticleCommentsController::replyBtnClicked(int row, int reply)
{
    const Comment &comment = m_comments[row];
    answer(CommentTarget::reply(m_news.newsId, comment.arrReplyComments[reply], comment.commentId));
}

void ArticleCommentsController::answer(const CommentTarget &target)
{
    m_target = target;
    m_bar->becomeFirstResponder();
    m_bar->setLocationBtnHidden(true);
    restoreText();
}

void ArticleCommentsController::restoreText()
{
    if (!m_bar->text().isEmpty()) return;
    if (const QString kept = CommentSender::instance().take(m_target); !kept.isEmpty()) m_bar->setText(kept);
}

void ArticleCommentsController::hiddenKeyBoard()
{
    if (!m_bar || !m_bar->isFirstResponder()) return;
    if (!m_target.isReply()) m_bar->setLocationBtnHidden(false);
    m_bar->resignFirstResponder();
    m_bar->removeSettingView();
}

void ArticleCommentsController::sendMessage(const QString &text)
{
    const CommentTarget target = std::exchange(m_target, {m_news.newsId});
    m_bar->setLocationBtnHidden(false);
    CommentSender::instance().send(
        text, m_bar->placemark(), target, {}, this, [=, this](const Comment &sent) {
            target.isReply() ? subCommentsendCmtCallback(sent, target) : sendCmtCallback(sent);
        });
}

void ArticleCommentsController::sendCmtCallback(Comment comment)
{
    if (m_bar) m_bar->setPlacemark({});
    const QString head = UserControl::currentUserMessage().value_or(UserMessage()).userHeadUrl;
    if (comment.userId == UserControl::userId() && !head.isEmpty()) comment.userPhoto = head;
    for (const Comment &other : m_comments)
        if (comment.userPhoto.isEmpty() && other.userId == comment.userId)
            comment.userPhoto = other.userPhoto;
    fillName(comment);
    m_comments.prepend(comment);
    setCount(comment.commentCount);
    refresh();
}

void ArticleCommentsController::subCommentsendCmtCallback(Comment reply, const CommentTarget &target)
{
    setCount(reply.commentCount);
    Comment *thread = find(target.parentId);
    if (!thread) return;
    thread->status = true;
    reply.replyUserId = target.toUserId;
    if (reply.userName.isEmpty()) reply.userName = ownName(reply.userId);
    if (reply.replyUserName.isEmpty()) reply.replyUserName = answeredName(*thread, reply.replyUserId);
    thread->arrReplyComments.append(reply);
    refresh();
}

void ArticleCommentsController::readAllComment()
{
    NavigationController *navigation = m_bar ? m_bar->navigationController() : navigationController();
    if (navigation) navigation->push(new CheckAllCommentViewController(m_news));
}
