/*
 * Runs the personal page: a header with counts above two tabs, comments and favourites, of which
 * one is visible. Cached counts and rows are shown first, and then the first page of comments and
 * the number of favourites are asked for. Both tabs and the input box belong to one user; a change
 * of user drops them and builds the comments tab again, while the favourites wait for their next
 * tap. Wishes to answer or delete a comment arrive as notifications.
 */
#include "MyCommentViewController.h"

#include "PersonalServices.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/SquareDoors.h>
#include <core/state/DefaultsKeys.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/NotificationCenter.h>
#include <kit/device/Device.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>
#include <kit/text/Values.h>
#include <profile/editing/UserInfomationViewController.h>

namespace {

// Anybody: the reader wants a comment deleted. Object: its id.
constexpr NotificationName deleteMyComment{"deleteMyCommentWithOne"};

// The screen without its upper 64: on one of 320 by 568 the tabs start at 64 and are 504 high.
QRectF belowTheBar() { return QRectF({}, Device::values().screen).adjusted(0, 64, 0, 0); }

} // namespace

MyCommentViewController::MyCommentViewController(Origin fromWhere)
    : ViewController(u"News/Profile/MyCommentView.qml"_s), m_fromWhere(fromWhere),
      m_nav(CustomNav::defaultCustomNav({}, this, [this] { goBack(); },
                                        {[this] { Cancellation(); }, u"注销"_s}))
{
    connect(&m_header, &PersonalHeader::commentTapped, this, &MyCommentViewController::tapComment);
    connect(&m_header, &PersonalHeader::collectTapped, this, &MyCommentViewController::tapCollect);
    connect(&m_header, &PersonalHeader::editorTapped, this, &MyCommentViewController::tapEditor);
    connect(&m_header, &PersonalHeader::nobodyTapped, this, &MyCommentViewController::tapLanded);
    connect(&m_header, &PersonalHeader::photoTapped, this, &MyCommentViewController::toHomePage);
    connect(&m_cache, &PersonalCache::userChanged, this, &MyCommentViewController::changeUser);
}

MyCommentViewController::~MyCommentViewController()
{
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
}

void MyCommentViewController::viewDidLoad()
{
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(deleteMyComment, this, [this](const Notification &wish) {
        m_comments->handleDeleteMyCommentWithOne(Values::text(wish.object));
    });
    // A notification reaches every observer, and more than one such page may exist, so only the
    // one on display opens its input box.
    center.observe(Notifications::respondToComment, this, [this](const Notification &wish) {
        if (isOnDisplay(this)) handleRespondToDataForComment(wish.object.toJsonObject());
    });
    center.observe(Notifications::refreshUserInformation, this,
                   [this](const Notification &) { m_header.showUser(); });
    // Builds m_comments, without which personalInformationModule() renews the header and asks for
    // nothing.
    showCacheDataFromMyComment();
    personalInformationModule();
}

// What was kept of the present user, on the comments tab.
void MyCommentViewController::showCacheDataFromMyComment()
{
    m_header.showUser();
    m_header.setCommentCount(m_cache.count(DefaultsKeys::myCommentCount));
    m_header.setCollectCount(m_cache.count(DefaultsKeys::myCollectionCount));
    m_comments = std::make_unique<MyCommentList>(&m_header, this);
    m_comments->setFrame(belowTheBar());
    m_comments->loadView();
    connect(m_comments.get(), &MyCommentList::touched, this, [this] { showInputBoxView(false); });
    addChild(m_comments.get());
    // Brings the tabs and the header into agreement; after a change of user the header may still
    // point to the favourites.
    tapComment();
}

// The request is cancelled before the tabs go, because resultWithCallback() uses m_comments
// without a test.
void MyCommentViewController::dropUser()
{
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
    dropInputBox();
    m_favourites.reset();
    m_comments.reset();
}

void MyCommentViewController::changeUser()
{
    // Before the view has loaded nothing was built for the former user, and viewDidLoad() will
    // read the present one.
    if (!m_comments) return;
    dropUser();
    showCacheDataFromMyComment();
    if (UserControl::hasCerUserLogin()) personalInformationModule();
}

// Runs on loading, after a change of user and when the profile screen is left. Offline only the
// header is renewed, and the cached rows and counts stay.
void MyCommentViewController::personalInformationModule()
{
    m_header.showUser();
    if (!m_comments || !APIRequest::isReachable()) return;
    m_comments->sendRequestNewest();
    sendQueryFavoriteCount();
}

// An earlier count would be out of date.
void MyCommentViewController::sendQueryFavoriteCount()
{
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
    PersonalServices::queryFavoriteCount(this,
                                         std::bind_front(&MyCommentViewController::resultWithCallback, this));
}

void MyCommentViewController::resultWithCallback(const BSAPIResponse &response)
{
    // The overlay goes with whichever answer comes first, this one or the first page of comments.
    m_comments->setLoading(false);
    // A failed call leaves the cached count on display.
    if (response.retCode != BSAPIResponse::Success) return Toasts::displayHudError(response.complaint());
    const int count = Values::int32(response.jsonResponse[u"Data"]);
    m_cache.keepCount(DefaultsKeys::myCollectionCount, count);
    m_header.setCollectCount(count);
}

void MyCommentViewController::tapComment()
{
    // The favourites do not exist until their tab is first tapped.
    if (m_favourites) m_favourites->setHidden(true);
    m_comments->setHidden(false);
    m_header.setShowsFavourites(false);
}

void MyCommentViewController::tapCollect()
{
    showInputBoxView(false);
    // Made once and from then on only hidden, so the loaded favourites outlast a change of tab,
    // though not a change of user.
    if (!m_favourites) {
        m_favourites = std::make_unique<MyCollectionViewController>(&m_header, this);
        m_favourites->setFrame(belowTheBar());
        // Each load and each removal there asks the service for the count again, so the header
        // follows the list.
        connect(m_favourites.get(), &MyCollectionViewController::countWanted, this,
                &MyCommentViewController::sendQueryFavoriteCount);
        addChild(m_favourites.get());
    }
    m_comments->setHidden(true);
    m_favourites->setHidden(false);
    m_header.setShowsFavourites(true);
}

// One that has this page built anew when the reader leaves it.
ViewController *MyCommentViewController::profileScreen()
{
    auto *screen = new UserInfomationViewController;
    // Leaving that screen renews the header and, when online, reloads the first page of comments
    // and the number of favourites.
    connect(screen, &UserInfomationViewController::leaving, this,
            &MyCommentViewController::personalInformationModule);
    return screen;
}

void MyCommentViewController::tapEditor()
{
    if (UserControl::needsLogin()) return AccountDoors::open().login(nullptr);
    navigationController()->push(profileScreen());
}

// Unlike tapEditor(), this pushes a profile screen whose leaving does not reload the page.
void MyCommentViewController::tapLanded()
{
    if (UserControl::needsLogin()) return AccountDoors::open().login(nullptr);
    navigationController()->push(new UserInfomationViewController);
}

// Without a login nothing happens. The profile screen is handed to the home page, and leaving it
// from there still reloads this page.
void MyCommentViewController::toHomePage()
{
    if (!UserControl::hasCerUserLogin()) return;
    navigationController()->push(
        SquareDoors::open().personalHome(UserControl::themeColor(), 0, profileScreen()));
}

void MyCommentViewController::Cancellation()
{
    // Puts the input box away first, so that it is not left open under the account screen.
    showInputBoxView(false);
    AccountDoors::open().accountManage(navigationController());
}

// As the window's root the page has nothing to pop and asks the frame to go home. Over a window
// the whole carrier is left; otherwise just this page is popped, and without a navigation nothing
// happens.
void MyCommentViewController::goBack()
{
    if (m_fromWhere == Origin::WindowRoot) return FrameDoors::open().backToHome();
    NavigationController *navigation = navigationController();
    if (!navigation) return;
    m_fromWhere == Origin::OverWindow ? navigation->leaveCarrier() : navigation->pop();
}
