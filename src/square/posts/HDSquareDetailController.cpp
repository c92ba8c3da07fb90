/*
 * Shows one post, fetched by its id when the view loads. `getData` asks the service, `receive`
 * sorts the reply into a post or a reason for its absence, and `reloadTableViewCell` makes the
 * post the only row. That row is the page's one copy of it: `notice` reads it for the actions and
 * for `follow`, which works confirmed changes into it.
 */
#include "HDSquareDetailController.h"

#include <core/service/NetEngine.h>
#include <kit/screens/NavigationController.h>
#include <square/HDSquare.h>
#include <square/actions/PostService.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDHttpRequest.h>

namespace {

// The whole post is here already: nothing leads to it once more.
class DetailPageActions : public PostActions
{
public:
    using PostActions::PostActions;
    void popDetail(const HDNoticeMain &) override {}
};

QString networkError() { return u"网络错误"_s; }

} // namespace

HDSquareDetailController::HDSquareDetailController(const QString &noticeId)
    : ViewController(u"News/Square/PostDetailView.qml"_s), m_noticeId(noticeId),
      m_nav(CustomNav::commonCustomNav(u"详情"_s, this, {[this] { close(); }}, {})),
      m_actions(
          new DetailPageActions(this, PostManner::detailPage(), [this](const QString &) { return notice(); }))
{
    setTitle(u"详情"_s);
    connect(&PostService::instance(), &PostService::changed, this, &HDSquareDetailController::follow);
}

std::optional<HDNoticeMain> HDSquareDetailController::notice() const
{
    return m_rows->count() > 0 ? std::optional(m_rows->at(0).post) : std::nullopt;
}

void HDSquareDetailController::viewDidLoad()
{
    m_nav->setColor(HDSquare::sharedHDSquare().getNavColor());
    getData();
}

void HDSquareDetailController::viewWillDisappear() { m_actions->changePopView(); }

void HDSquareDetailController::getData()
{
    if (!APIRequest::isReachable()) return nodataPhotoWithMsg(u"当前网络未连接，您只能使用部分功能"_s);
    // Clears the message of an earlier try. Success sets no text, so the old message would
    // otherwise remain beside the loaded post.
    nodataPhotoWithMsg({});
    HDHttpRequest::requestWithURL(
        SquareAddress::query(u"GetKQSInfoById"_s), QJsonObject{{u"KQSInfoId"_s, m_noticeId}}, this,
        [this](const QJsonValue &reply) { receive(reply); }, [this] { nodataPhotoWithMsg(networkError()); },
        HDHttpRequest::Anything);
}

// A service's error can be an object too, but has no id.
void HDSquareDetailController::receive(const QJsonValue &reply)
{
    // Null stands for a deleted post, any other non-object for an empty one. The second test has
    // to come before `toObject`, which turns an array or a text into an empty object without
    // complaint.
    if (reply.isNull()) return nodataPhotoWithMsg(u"您查看的分享内容已删除"_s);
    if (!reply.isObject()) return nodataPhotoWithMsg(u"您查看的分享内容为空"_s);
    const HDNoticeMain post = HDNoticeMain::HDNoticeMainWithDict(reply.toObject());
    HDCommonCore::isBlankString(post.noticeid) ? nodataPhotoWithMsg(networkError())
                                               : reloadTableViewCell(post);
}

void HDSquareDetailController::nodataPhotoWithMsg(const QString &message)
{
    m_nodataText = message;
    Q_EMIT nodataTextChanged();
}

void HDSquareDetailController::reloadTableViewCell(const HDNoticeMain &post)
{
    m_rows->replace({PostRow::onDetailPage(post)});
}

void HDSquareDetailController::follow(const PostChange &change)
{
    std::optional<HDNoticeMain> post = notice();
    // The service reports changes to other posts too, and may do so before this one has loaded;
    // both cases end here.
    if (!post || !post->hasId(change.postId)) return;
    if (change.type == PostChange::Deleted) return close();
    // `post` is a copy, so the change shows only once the row is replaced. No limit for comments
    // is passed, whereas the timeline passes 5.
    change.applyTo(*post);
    reloadTableViewCell(*post);
}

// A screen that was opened from here stays.
void HDSquareDetailController::close() { isOnTop() ? navigationController()->pop() : leaveCarrier(); }
