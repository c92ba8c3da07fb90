#include "Wiring.h"

#include <account/AccountScreens.h>
#include <account/security/PhoneAccountBindViewController.h>
#include <article/ListAndCardNewDetailViewController.h>
#include <author/CheckAuthorViewController.h>
#include <chat/services/ZVCommunicationApi.h>
#include <comments/ArticleCommentsController.h>
#include <comments/CheckAllCommentViewController.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/reading/AudioNews.h>
#include <frame/launch/CGlodalManager.h>
#include <frame/menu/ZVMenuCommonViewController.h>
#include <frame/menu/ZVMenuConfiguration.h>
#include <news/pager/CenterViewController.h>
#include <news/search/SearchViewController.h>
#include <photos/GalleryDetailViewController.h>
#include <profile/editing/UserInfomationViewController.h>
#include <profile/more/NewMoreViewController.h>
#include <push/ZVMessageCenterApi.h>
#include <session/LoginAndRegister.h>
#include <session/MessageCenterStart.h>

namespace {

// One function a module: the doors that it fills.

void wireNews()
{
    ReadingDoors::open().columnPager = [] { return new CenterViewController; };
    ReadingDoors::open().search = [] {
        auto *search = new SearchViewController;
        search->setLevel(SearchViewController::Pushed);
        return search;
    };
    ReadingDoors::open().tagSearch = [](const QString &tag) {
        auto *search = new SearchViewController;
        search->setLevel(SearchViewController::Pushed);
        search->autoSearchWithContent(tag);
        return search;
    };
}

void wireArticle()
{
    ReadingDoors::open().article = [](const Reading &reading) {
        return new ListAndCardNewDetailViewController(reading);
    };
    ReadingDoors::open().playAudio = [](const News &news) { AudioNews::shared().play(news); };
}

void wireComments()
{
    ReadingDoors::open().articleComments = [](const News &news, InputBoxView *bar) {
        return new ArticleCommentsController(news, bar);
    };
    ReadingDoors::open().allComments = [](const News &news) {
        return new CheckAllCommentViewController(news);
    };
}

void wireAccount()
{
    AccountDoors::open().login = AccountDoors::open().accountManage = [](ViewController *over) {
        AccountScreens::instance().customReturnBtn({});
        AccountScreens::instance().showAccountManageView(over);
    };
    AccountDoors::open().loginWithBack = [](ViewController *over, std::function<void()> back) {
        AccountScreens::instance().showLoginView(over, std::move(back));
    };
    AccountDoors::open().bindPhone = [](ViewController *over) {
        AccountScreens::instance().showPhoneAccountBindView(over, PhoneAccountBindViewController::ForModule);
    };
}

void wirePush()
{
    session()->setPushChannel(&ZVMessageCenterApi::shareInstance());
    static const MessageCenterStart start;
}

void wireSharing() {}

void wirePhotos()
{
    ReadingDoors::open().photoSet = [](const Reading &reading) {
        return new GalleryDetailViewController(reading);
    };
}

void wireAuthor()
{
    ReadingDoors::open().author = [](const QString &authorId) {
        return new CheckAuthorViewController(authorId);
    };
}

void wireAds() {}

void wireChat()
{
    ChatDoors::open().makeChatStore = ZVCommunicationApi::makeChatStore;
    ChatDoors::open().chatWith = ZVCommunicationApi::ZVCommunicationWithUerId;
    ChatDoors::open().groupChat = ZVCommunicationApi::ZVSquareInitWithSquareId;
    ChatDoors::open().ownerChat = [](const QString &appId, const QColor &color, QObject *context,
                                     const std::function<void(ViewController *)> &answer) {
        ZVCommunicationApi::getCustomControllerBlockWithAppID(appId, color, context, answer,
                                                              [answer] { answer(nullptr); });
    };
    ChatDoors::open().redEnvelope = ZVCommunicationApi::openRedEnvelope;
}

void wireBehaviour() {}

void wireProfile()
{
    ProfileDoors::open().morePage = [] { return new NewMoreViewController; };
    ProfileDoors::open().userProfile = [] { return new UserInfomationViewController; };
}

void wireFrame()
{
    FrameDoors::open().hideMainMenu = [](bool hidden) {
        ZVMenuConfiguration::sharedZVMenuConfiguration()->showOrHiddenMenuView(hidden ? 1 : 0);
    };
    FrameDoors::open().hideMorePoint = [] {
        ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenMoreAlertPoint(true);
    };
    FrameDoors::open().restoreMainMenu = ZVMenuCommonViewController::restoreMainMenu;
    AudioNews::setBarMaker([] { return CGlodalManager::SharedObj()->createAudioPlayerView(); });
}

} // namespace

void wireModules()
{
    for (const auto wire : {wireNews, wireArticle, wireComments, wireAccount, wirePush, wireSharing,
                            wirePhotos, wireAuthor, wireAds, wireChat, wireBehaviour, wireProfile, wireFrame})
        wire();
}
