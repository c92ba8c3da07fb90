#include "CheckAllCommentViewController.h"

#include <core/NetEngine.h>
#include <core/Records.h>
#include <core/Toasts.h>
#include <kit/NavigationController.h>
#include <kit/NotificationCenter.h>
#include <kit/Values.h>

namespace {

constexpr int fullPage = 20;
const QString respond = QStringLiteral("respondToDataForComment");

// A reply names the comment at the top of its thread; a comment itself stands at the top.
QString topCommentId(const Comment &entry)
{
    const bool top = entry.grandpaId.isEmpty() || entry.grandpaId == u"00000000-0000-0000-0000-000000000000";
    return top ? entry.commentId : entry.grandpaId;
}

} // namespace

CheckAllCommentViewController::CheckAllCommentViewController(const News &news)
    : BaseTableViewController(QStringLiteral("News/Comments/CheckAllCommentView.qml")), m_news(news),
      m_nav(CustomNav::newsDetailCustomNav(
          news.newsTitle, this, [this] { swipePress(); }, [this] { write({m_news.newsId}); })),
      m_target{news.newsId}
{
    setTitle(news.newsTitle);
    NavPart *pen = m_nav->part(CustomNav::Right);
    pen->frame = {280, 20, 40, 40};
    pen->insets = {0, 12, 20, 8};
    pen->setPicture(QStringLiteral("top-bianji"));
    pen->selectedPicture = pen->picture();
    tableView()->setEmptyText(QStringLiteral("您还没有发表评论"));
}

CheckAllCommentViewController::~CheckAllCommentViewController()
{
    if (m_textView) CommentSender::instance().keep(m_target, m_textView->text());
}

void CheckAllCommentViewController::viewDidLoad()
{
    NotificationCenter::instance().observe(respond, this, [this](const Notification &notification) {
        if (hasAppeared()) respondToDataForComment(Comment(notification.object.toJsonObject()));
    });
    tableView()->startReloading();
}

// The answer of a next page that was asked for earlier would no longer fit.
void CheckAllCommentViewController::queryFirstPage(int commentCount, int replyCount)
{
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
    NetEngine::sharedInstance()->cqQueryNewsComments(
        m_news.newsId, {}, commentCount, replyCount, 1, this,
        [this](const BSAPIResponse &response) { querynewsCmtCallback(response); });
}

void CheckAllCommentViewController::querynewsCmtCallback(const BSAPIResponse &response)
{
    if (response.retCode == BSAPIResponse::Success) {
        const QJsonObject body = response.jsonResponse.toObject();
        m_comments = recordList<Comment>(body[u"NewsInfoDTOs"]);
        NotificationCenter::instance().post(QStringLiteral("PosterTwo"), QStringLiteral("This is postertwo"),
                                            {{QStringLiteral("key"), QVariant::fromValue(m_comments)},
                                             {QStringLiteral("key1"), Values::int32(body[u"CommentCount"])}});
        tableView()->createFootView();
        tableView()->setIsHaveMoreData(m_comments.size() >= fullPage);
        showComments();
    } else {
        Toasts::displayHudError(response.errMsg);
    }
    tableView()->finishReloadingData();
}

void CheckAllCommentViewController::loadMoreData()
{
    NetEngine::sharedInstance()->cqQueryNewsComments(
        m_news.newsId, m_comments.last().commentTime, 0, 20, 1, this,
        [this](const BSAPIResponse &response) { queryGetMorenewsCmtCallback(response); });
}

void CheckAllCommentViewController::queryGetMorenewsCmtCallback(const BSAPIResponse &response)
{
    if (response.retCode == BSAPIResponse::Success) {
        const auto page = recordList<Comment>(response.jsonResponse[u"NewsInfoDTOs"]);
        m_comments.append(page);
        tableView()->setIsHaveMoreData(page.size() >= fullPage);
        showComments();
    }
    tableView()->finishReloadingData();
}

void CheckAllCommentViewController::showComments()
{
    m_rows.replace(commentRows(m_comments, CommentRow::Where::AllComments));
}

void CheckAllCommentViewController::readMoreSubComments(int row)
{
    Comment &comment = m_comments[row];
    comment.status = !comment.status;
    m_rows.set(row, CommentRow(comment, CommentRow::Where::AllComments));
    if (!comment.status) Q_EMIT topWanted(row);
}

void CheckAllCommentViewController::replyBtnPressed(int row) { respondToDataForComment(m_comments[row]); }

void CheckAllCommentViewController::respondToReply(int row, int reply)
{
    NotificationCenter::instance().post(respond, m_comments[row].replayDicArr[reply].toObject());
}

void CheckAllCommentViewController::respondToDataForComment(const Comment &entry)
{
    write(CommentTarget::reply(entry.newsId, entry, topCommentId(entry)));
}

// Whatever stood in the bar for somebody else waits until the reader returns to it.
void CheckAllCommentViewController::write(const CommentTarget &target)
{
    if (!m_textView) makeBar();
    if (target.commentId != m_target.commentId) {
        CommentSender::instance().keep(m_target, m_textView->text());
        m_textView->setText({});
    }
    m_target = target;
    m_textView->setIsTextViewReplyClick(target.isReply());
    m_textView->becomeFirstResponder();
    m_textView->locationBtn()->setHidden(target.isReply());
    m_textView->expressionBtn()->setFrame({target.isReply() ? 20. : 0., 0, 30, 50});
    if (m_textView->text().isEmpty()) m_textView->setText(CommentSender::instance().take(target));
}

void CheckAllCommentViewController::makeBar()
{
    m_textView = new InputBoxView({0, 518, 320, 50});
    m_textView->setInputTextDelegate(this);
    addChild(m_textView);
}

void CheckAllCommentViewController::resetCustomKeyBoardStyle()
{
    for (InputBarPart *part : {m_textView->shareBtn(), m_textView->moreBtn()}) part->setHidden(true);
    for (InputBarPart *part : {m_textView->sendBtn(), m_textView->expressionBtn()}) part->setHidden(false);
    m_textView->locationBtn()->setHidden(m_target.isReply());
    m_textView->inputTextBg()->setFrame({67, 10, 209, 30});
}

void CheckAllCommentViewController::sendMessageWithString(const QString &text)
{
    const CommentSender::Words words{QStringLiteral("发送评论中..."), QStringLiteral("发送评论成功")};
    CommentSender::instance().send(text, m_textView->placemark(), m_target, words, this,
                                   [this](const Comment &) { queryFirstPage(20, 100); });
    removeChild(std::exchange(m_textView, nullptr));
}

void CheckAllCommentViewController::fradeKeyBoardView()
{
    if (m_textView) m_textView->resignFirstResponder();
}

void CheckAllCommentViewController::swipePress()
{
    if (NavigationController *navigation = navigationController()) navigation->pop();
}
