#include "Wiring.h"

#include <account/AccountScreens.h>
#include <account/PhoneAccountBindViewController.h>
#include <article/ListAndCardNewDetailViewController.h>
#include <comments/ArticleCommentsController.h>
#include <comments/CheckAllCommentViewController.h>
#include <core/Doors.h>
#include <core/reading/AudioNews.h>
#include <frame/CGlodalManager.h>
#include <frame/ZVMenuConfiguration.h>
#include <news/CenterViewController.h>
#include <news/SearchViewController.h>
#include <push/ZVMessageCenterApi.h>
#include <session/LoginAndRegister.h>
#include <session/MessageCenterStart.h>

namespace {

// One function a module: the doors that it fills.

void wireNews(Doors &doors)
{
    doors.columnPager = [] { return new CenterViewController; };
    doors.search = [] {
        auto *search = new SearchViewController;
        search->setLevel(SearchViewController::Pushed);
        return search;
    };
    doors.tagSearch = [](const QString &tag) {
        auto *search = new SearchViewController;
        search->setLevel(SearchViewController::Pushed);
        search->autoSearchWithContent(tag);
        return search;
    };
}

void wireArticle(Doors &doors)
{
    doors.article = [](const Reading &reading) { return new ListAndCardNewDetailViewController(reading); };
    doors.playAudio = [](const News &news) { AudioNews::shared().play(news); };
}

void wireComments(Doors &doors)
{
    doors.articleComments = [](const News &news, InputBoxView *bar) {
        return new ArticleCommentsController(news, bar);
    };
    doors.allComments = [](const News &news) { return new CheckAllCommentViewController(news); };
}

void wireAccount(Doors &doors)
{
    doors.login = doors.accountManage = [](ViewController *over) {
        AccountScreens::instance().customReturnBtn({});
        AccountScreens::instance().showAccountManageView(over);
    };
    doors.bindPhone = [](ViewController *over) {
        AccountScreens::instance().showPhoneAccountBindView(over, PhoneAccountBindViewController::ForModule);
    };
}

void wirePush(Doors &)
{
    LoginAndRegister::sharedLoginAndRegister()->setPushChannel(&ZVMessageCenterApi::shareInstance());
    static const MessageCenterStart start;
}

void wireFrame(Doors &doors)
{
    doors.hideMainMenu = [](bool hidden) {
        ZVMenuConfiguration::sharedZVMenuConfiguration()->showOrHiddenMenuView(hidden ? 1 : 0);
    };
    AudioNews::setBarMaker([] { return CGlodalManager::SharedObj()->createAudioPlayerView(); });
}

} // namespace

void wireModules()
{
    Doors &doors = Doors::open();
    for (const auto wire : {wireNews, wireArticle, wireComments, wireAccount, wirePush, wireFrame})
        wire(doors);
}
