// What a reader does with a photo set through the bar at its bottom.
#include "GalleryDetailViewController.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/SharingDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/NotificationCenter.h>
#include <kit/device/Device.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/Values.h>

namespace {

constexpr int mostComments = 999;

} // namespace

void GalleryDetailViewController::connectBottomBar()
{
    connect(&m_favorite, &Favorite::changed, this, &GalleryDetailViewController::bottomBarChanged);
    connect(&m_favorite, &Favorite::queried, this, [this] {
        m_collectable = true;
        Q_EMIT bottomBarChanged();
    });
    NotificationCenter::instance().observe(Notifications::commentsLoaded, this,
                                           [this](const Notification &posted) {
                                               if (posted.userInfo.value(u"newsId"_s) == currentNews().newsId)
                                                   showCommentCount(posted.userInfo.value(u"key1"_s).toInt());
                                           });
}

void GalleryDetailViewController::push(ViewController *screen)
{
    putThekeyboard();
    navigationController()->push(screen);
}

void GalleryDetailViewController::collectButtonClick()
{
    if (UserControl::needsLogin()) return AccountDoors::open().login(nullptr);
    m_favorite.toggle();
}

void GalleryDetailViewController::shareButtonClick()
{
    SharingDoors::open().share(currentNews(), SharedKind::PhotoSet, this);
}

void GalleryDetailViewController::findAuthorAction()
{
    NetEngine::sharedInstance()->newsGetAuthors(currentNews().newsId, this,
                                                [this](const BSAPIResponse &response) {
                                                    m_author = Author::ofReply(response.jsonResponse);
                                                    Q_EMIT bottomBarChanged();
                                                });
}

void GalleryDetailViewController::CheckAuthorAction()
{
    if (m_author && isOnTop()) push(ReadingDoors::open().author(m_author->userId));
}

QString GalleryDetailViewController::commentCount() const
{
    const int count = currentNews().commentCount;
    return count > mostComments ? u"999+条评论"_s : u"%1条评论"_s.arg(count);
}

void GalleryDetailViewController::askForCommentCount()
{
    const auto answered = [this](const BSAPIResponse &response) {
        if (response.retCode == BSAPIResponse::Success)
            showCommentCount(Values::int32(response.jsonResponse[u"CommentCount"]));
    };
    NetEngine::sharedInstance()->v3newsComment(currentNews().newsId, NetEngine::newestFirst, this, answered);
}

void GalleryDetailViewController::showCommentCount(int count)
{
    m_reading.news.commentCount = count;
    Q_EMIT bottomBarChanged();
}

void GalleryDetailViewController::checkAllComment()
{
    if (isOnTop()) push(ReadingDoors::open().allComments(currentNews()));
}

void GalleryDetailViewController::commentButtonClick()
{
    if (!m_textView) makeInputBar();
    m_textView->setHidden(false);
    m_composer.open();
}

void GalleryDetailViewController::makeInputBar()
{
    const QSizeF screen = Device::values().screen;
    constexpr double height = InputBoxView::restingHeight;
    m_textView = new InputBoxView({0, screen.height() - height, screen.width(), height}, this);
    m_textView->setType(InputBoxView::transient);
    m_textView->setNewsType(InputBoxView::alwaysEditing);
    m_textView->setLocationBtnHidden(false);
    m_textView->setInputTextDelegate(this);
    m_composer.setBar(m_textView);
    addChild(m_textView);
}

void GalleryDetailViewController::putThekeyboard()
{
    if (!m_textView) return;
    m_textView->resignFirstResponder();
    m_textView->setHidden(true);
}

void GalleryDetailViewController::sendMessageWithString(const QString &text)
{
    m_composer.send(text, {}, [this](const std::optional<Comment> &stored) {
        m_textView->setPlacemark({});
        stored ? showCommentCount(stored->commentCount) : askForCommentCount();
    });
    m_textView->setHidden(true);
}
