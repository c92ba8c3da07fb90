/*
 * Fills a table with the comments on one news item and opens the bar in which the reader writes or
 * answers. What the service sends is held twice, as records in m_comments and as ready rows in
 * m_rows, in the same order, so that an index into one is good for the other. A first page
 * replaces both, a later one is added to both. Comments and answers alike begin in write(); a tap
 * on a reply gets there through a notification. A send takes the bar away, and the composer's
 * answer to it asks for a new first page.
 */
#include "CheckAllCommentViewController.h"

#include <core/records/Records.h>
#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/NotificationCenter.h>
#include <kit/device/Device.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>
#include <kit/text/Values.h>

namespace {

constexpr int fullPage = 20, usualPage = 0; // without a number the platform gives a full page
constexpr int usualReplies = 20, repliesAfterSending = 100;
constexpr QRectF restingField{67, 10, 209, 30};
constexpr double emoticonsWithoutPlace = 20;

// A reply names the comment at the top of its thread; a comment itself stands at the top.
QString topCommentId(const Comment &entry)
{
    const bool top = entry.grandpaId.isEmpty() || entry.grandpaId == u"00000000-0000-0000-0000-000000000000";
    return top ? entry.commentId : entry.grandpaId;
}

} // namespace

CheckAllCommentViewController::CheckAllCommentViewController(const News &news)
    : BaseTableViewController(u"News/Comments/CheckAllCommentView.qml"_s), m_news(news),
      m_nav(CustomNav::newsDetailCustomNav(
          news.newsTitle, this, [this] { swipePress(); }, [this] { write({m_news.newsId}); })),
      m_composer(news.newsId)
{
    setTitle(news.newsTitle);
    NavPart *pen = m_nav->part(CustomNav::Right);
    pen->label = u"写评论"_s;
    pen->frame = {280, 20, 40, 40};
    pen->insets = {0, 12, 20, 8};
    pen->setPicture(u"top-bianji"_s);
    pen->selectedPicture = pen->picture();
    tableView()->setEmptyPicture(u"comment"_s);
    tableView()->setEmptyText(u"您还没有发表评论"_s);
}

void CheckAllCommentViewController::viewDidLoad()
{
    // Other screens of this kind that are still alive would hear the notification too; the check
    // lets only the one on display open its bar.
    NotificationCenter::instance().observe(
        Notifications::respondToComment, this, [this](const Notification &posted) {
            if (isOnDisplay(this)) respondToDataForComment(Comment(posted.object.toJsonObject()));
        });
    tableView()->startReloading();
}

void CheckAllCommentViewController::query(const QString &olderThan, PageSize size, Answer answer)
{
    // The request is made in the name of this screen, so that cancelRequestInDelegate(this) can
    // withdraw it. An empty `olderThan` asks for the newest comments.
    NetEngine::sharedInstance()->cqQueryNewsComments(m_news.newsId, olderThan, size.comments, size.replies,
                                                     NetEngine::newestFirst, this,
                                                     std::bind_front(answer, this));
}

void CheckAllCommentViewController::getNewData()
{
    query({}, {usualPage, usualReplies}, &CheckAllCommentViewController::querynewsCmtCallback);
}

void CheckAllCommentViewController::querynewsCmtCallback(const BSAPIResponse &response)
{
    // A next page that is under way would go on from the end of the former list.
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
    const bool succeeded = response.retCode == BSAPIResponse::Success;
    if (succeeded) {
        m_comments = recordList<Comment>(response.jsonResponse[u"NewsInfoDTOs"], fullPage);
        const int count = Values::int32(response.jsonResponse[u"CommentCount"]);
        NotificationCenter::instance().post(
            Notifications::commentsLoaded, u"This is postertwo"_s,
            {{u"key"_s, QVariant::fromValue(m_comments)}, {u"key1"_s, count}, {u"newsId"_s, m_news.newsId}});
        tableView()->createFootView();
        // A full page suggests that more may follow: 20 comments keep the list open, 19 end it.
        tableView()->setIsHaveMoreData(m_comments.size() >= fullPage);
        m_rows.replace(commentRows(m_comments, CommentSetting::AllComments));
        // Scrolls only after the rows are in place, and only once: the exchange clears the wish,
        // so a later refresh does not ask for it again. After a failure the wish stands until a
        // first page succeeds.
        if (std::exchange(m_showsOwnComment, false)) Q_EMIT topWanted(0);
    } else {
        Toasts::displayHudError(response.complaint());
    }
    tableView()->finishReloadingData(succeeded);
}

void CheckAllCommentViewController::loadMoreData()
{
    // An empty list has no last comment whose time could mark where to go on. No request follows,
    // so the loading has to be ended here.
    if (m_comments.isEmpty()) return tableView()->finishReloadingData();
    query(m_comments.last().commentTime, {usualPage, usualReplies},
          &CheckAllCommentViewController::queryGetMorenewsCmtCallback);
}

void CheckAllCommentViewController::queryGetMorenewsCmtCallback(const BSAPIResponse &response)
{
    if (response.retCode == BSAPIResponse::Success) {
        const auto page = recordList<Comment>(response.jsonResponse[u"NewsInfoDTOs"], fullPage);
        m_comments.append(page);
        m_rows.append(commentRows(page, CommentSetting::AllComments));
        tableView()->setIsHaveMoreData(page.size() >= fullPage);
    }
    tableView()->finishReloadingData();
}

void CheckAllCommentViewController::readMoreSubComments(const QString &commentId)
{
    Comment *comment = commentIn(m_comments, commentId);
    if (!comment) return;
    comment->status = !comment->status;
    // The pointer leads into m_comments itself, so its distance from the start is the row: 2 for
    // the third comment. constData() does not detach the list and so keeps to the same buffer.
    const int row = int(comment - m_comments.constData());
    m_rows.set(row, CommentRow(*comment, CommentSetting::AllComments));
    if (!comment->status) Q_EMIT topWanted(row);
}

void CheckAllCommentViewController::replyBtnPressed(const QString &commentId)
{
    if (const Comment *comment = commentIn(m_comments, commentId)) respondToDataForComment(*comment);
}

void CheckAllCommentViewController::respondToReply(const QString &commentId, const QString &replyId)
{
    const Comment *thread = commentIn(m_comments, commentId);
    if (!thread) return;
    for (const QJsonValue &reply : thread->replayDicArr)
        if (Comment::from(reply).commentId == replyId)
            return NotificationCenter::instance().post(Notifications::respondToComment, reply.toObject());
}

void CheckAllCommentViewController::respondToDataForComment(const Comment &entry)
{
    const QString newsId = entry.newsId.isEmpty() ? m_news.newsId : entry.newsId;
    write(CommentTarget::reply(newsId, entry, topCommentId(entry)));
}

void CheckAllCommentViewController::write(const CommentTarget &target)
{
    // The order matters: dressBarButtons() needs the bar and reads the composer's target, so both
    // must be set before it. While a bar is there, another call only turns it to the new target.
    if (!m_textView) makeBar();
    m_composer.turnTo(target);
    m_textView->setIsTextViewReplyClick(target.isReply());
    m_composer.open();
    dressBarButtons();
}

void CheckAllCommentViewController::makeBar()
{
    const QSizeF screen = Device::values().screen;
    constexpr double height = InputBoxView::restingHeight;
    m_textView = new InputBoxView({0, screen.height() - height, screen.width(), height});
    m_textView->setInputTextDelegate(this);
    m_composer.setBar(m_textView);
    addChild(m_textView);
    Q_EMIT textViewChanged();
}

// An answer tells no place: the emoticon button stands alone then.
void CheckAllCommentViewController::dressBarButtons()
{
    const bool reply = m_composer.target().isReply();
    QRectF emoticons = m_textView->expressionBtn()->frame();
    emoticons.moveLeft(reply ? emoticonsWithoutPlace : 0);
    m_textView->expressionBtn()->setFrame(emoticons);
    m_textView->locationBtn()->setHidden(reply);
}

void CheckAllCommentViewController::resetCustomKeyBoardStyle()
{
    for (InputBarPart *part : {m_textView->shareBtn(), m_textView->moreBtn()}) part->setHidden(true);
    for (InputBarPart *part : {m_textView->sendBtn(), m_textView->expressionBtn()}) part->setHidden(false);
    m_textView->inputTextBg()->setFrame(restingField);
    dressBarButtons();
}

void CheckAllCommentViewController::sendMessageWithString(const QString &text)
{
    const CommentSender::Words words{u"发送评论中..."_s, u"发送评论成功"_s};
    // Whether it is an answer is noted now, since write() may turn the composer elsewhere before
    // the result comes. Only a new comment is scrolled to; an answer stands somewhere within its
    // thread.
    m_composer.send(text, words, [this, reply = m_composer.target().isReply()](const auto &) {
        m_showsOwnComment = !reply;
        // A first page asked for before the send could lack the new comment, yet use up
        // m_showsOwnComment.
        NetEngine::sharedInstance()->cancelRequestInDelegate(this);
        query({}, {fullPage, repliesAfterSending}, &CheckAllCommentViewController::querynewsCmtCallback);
    });
    // The delegate goes first, so that the departing bar has nobody here to call. m_textView is
    // already null when the signal makes the view read it again.
    m_textView->setInputTextDelegate(nullptr);
    removeChild(std::exchange(m_textView, nullptr));
    Q_EMIT textViewChanged();
}

void CheckAllCommentViewController::fradeKeyBoardView()
{
    if (m_textView) m_textView->resignFirstResponder();
}

void CheckAllCommentViewController::swipePress()
{
    // A second tap while the screen is leaving must not pop the one below.
    if (isOnTop()) navigationController()->pop();
}
