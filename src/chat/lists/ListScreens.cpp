/*
 * Makes the chat's list screens and hands them out as plain `ViewController` pointers. Those made
 * with `new` are fresh at each call and nothing here keeps them, while the titled one comes from
 * the host's own accessor. Colour, tab bar height and the need to return go into the shared
 * `ZVContactsUtil`, so a later call replaces what an earlier one has set there.
 */
#include <chat/lists/contacts/TadeChatViewController.h>
#include <chat/lists/contacts/ZVCommunicationNews.h>
#include <chat/lists/host/NobChatHostViewController.h>
#include <chat/lists/recent/AdlistViewController.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/services/ZVContactsUtil.h>

namespace {

ViewController *standingAlone(ChatListScreen *page, bool showTabBar, bool showNavigationBar)
{
    // Clears a height that `ZVCommunicationWithChatTitle` may have left in the shared settings.
    ZVContactsUtil::shareInstance().hight = 0;
    page->isShowTabBar = showTabBar;
    page->isShowNavigationBar = showNavigationBar;
    return page;
}

} // namespace

ViewController *ZVCommunicationApi::ZVCommunicationWithChatTitle(const QString &title, const QColor &color,
                                                                 double tabBarHeight, bool isNeedReturn)
{
    ZVContactsUtil &chat = ZVContactsUtil::shareInstance();
    chat.color = color;
    chat.hight = tabBarHeight;
    chat.isNeedReturn = isNeedReturn;
    NobChatHostViewController *host = NobChatHostViewController::sharNobChatHostViewController();
    host->setSceneTitle(title);
    // Comes after the shared settings are written, so that this call's values are in place by
    // then.
    host->takeSettings();
    return host;
}

ViewController *ZVCommunicationApi::ZVlastContactsViewController(bool showTabBar, bool showNavigationBar)
{
    // The `::` names the class; without it the name would find this member function.
    return standingAlone(new ::ZVlastContactsViewController, showTabBar, showNavigationBar);
}

ViewController *ZVCommunicationApi::ZVContactsViewController(bool showTabBar, bool showNavigationBar)
{
    return standingAlone(new ::ZVContactsViewController, showTabBar, showNavigationBar);
}

ViewController *ZVCommunicationApi::ZVAdListEntitys() { return new AdlistViewController; }

ViewController *ZVCommunicationApi::agentList(const SceneListModel &scene,
                                              const std::optional<QList<SMEncUser>> &conversations)
{
    return new TadeChatViewController(scene, conversations);
}

ViewController *ZVCommunicationApi::sceneList(const QColor &color, const QList<SceneListModel> &scenes,
                                              const QString &appId)
{
    return new ZVCommunicationNews(color, scenes, appId);
}
