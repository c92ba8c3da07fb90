/*
 * Shared base of the chat's lists: it puts rows into the model, runs the pull to refresh, and
 * opens conversations and other screens. Rows pass through showRows, which lifts a moved row first
 * and then replaces the whole content. A subclass calls makePullable to supply the loader, and
 * endPull once the answer is in. Two shared markers, chatUserId and nrtIsStoreMsg, are set on
 * appearing and compared on disappearing to tell whether another screen has taken over. A talk
 * with a service desk lives as long as its context object m_opening.
 */
#include "ChatListScreen.h"

#include <algorithm>
#include <chat/conversation/ChatViewController.h>
#include <chat/services/ConversationSettings.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/services/ZVContactsUtil.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatNames.h>
#include <chat/store/UnreadCounters.h>
#include <core/doors/FrameDoors.h>
#include <core/widgets/bar/MenuPlace.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>

// The refresh list calls m_load only at the time of a pull, because makePullable assigns it after
// this constructor has run.
ChatListScreen::ChatListScreen(const QString &viewFile, QObject *parent)
    : ZVNaviBootViewController(viewFile, parent), m_refresh({[this] { m_load(); }, {}, Clock::now})
{
    m_refresh.setEmptyText({});
    changeBar([](ChatBarLook &bar) { bar.titleColor = Qt::white; });
}

void ChatListScreen::viewWillAppear()
{
    m_opening.reset(); // a talk that opened without a network would still tell of that
    ChatMarkers::chatUserId.set(u""_s);
    ChatMarkers::nrtIsStoreMsg.set(ChatMarkers::recentList);
}

void ChatListScreen::viewWillDisappear() { giveUpOpening(); }

// A page can lay a list of agents over a conversation.
void ChatListScreen::viewDidDisappear()
{
    // Both markers still hold what viewWillAppear wrote only if no conversation was opened from
    // here: openConversation sets chatUserId before it pushes.
    const bool isNothingElseOpen =
        ChatMarkers::chatUserId.text().isEmpty() && ChatMarkers::nrtIsStoreMsg.is(ChatMarkers::recentList);
    if (isNothingElseOpen) ChatViewController::uncoverLast();
}

void ChatListScreen::showRows(QList<ChatListRow> rows, const QString &textWithoutRecords)
{
    for (ChatListRow &row : rows) row.cutTexts();
    moveRisenRow(rows);
    m_rows.replace(rows);
    // The predicate is the id itself, so 0 counts as no record. Fixed entries such as a groups row
    // leave the text showing.
    const bool hasRecords = std::ranges::any_of(rows, &ChatListRow::recordId);
    const QString text = hasRecords ? QString() : textWithoutRecords;
    if (std::exchange(m_emptyText, text) != text) Q_EMIT emptyTextChanged();
}

// A message lifts one row. The others keep their cells, so their photos need not be loaded again.
void ChatListScreen::moveRisenRow(const QList<ChatListRow> &rows)
{
    // Shown ids 1, 2, 3, 4 and new ids 3, 1, 2, 4 first differ at place 0. Row 3 is taken out of
    // place 2 and put in at 0, which gives the new order. A record not shown before is only
    // inserted.
    const QList<ChatListRow> shown = m_rows.records();
    const auto [place, risen] =
        std::ranges::mismatch(shown, rows, {}, &ChatListRow::recordId, &ChatListRow::recordId);
    // With at least as many new rows as shown ones, a mismatch before the end of the shown rows
    // means that `risen` points at a real row.
    if (place == shown.end() || rows.size() < shown.size()) return;
    const auto former = std::ranges::find(place, shown.end(), risen->recordId, &ChatListRow::recordId);
    if (former != shown.end()) m_rows.remove(int(former - shown.begin()));
    m_rows.insert(int(place - shown.begin()), *risen);
}

void ChatListScreen::fitIntoHome()
{
    const ZVContactsUtil &chat = ZVContactsUtil::shareInstance();
    // The test for a parent comes first because a screen with neither parent nor navigation would
    // otherwise compare null with null and count as standing alone.
    const bool standsAlone =
        chat.appType == 4 && parentController() && parentController() == navigationController();
    changeBar([&](ChatBarLook &bar) { bar.shown = standsAlone && isShowNavigationBar; });
    if (standsAlone) FrameDoors::open().hideMainMenu(!isShowTabBar);
    const double room = chat.hight + (standsAlone && isShowTabBar ? MenuPlace::menuHeight : 0);
    if (std::exchange(m_bottomRoom, room) != room) Q_EMIT bottomRoomChanged();
}

void ChatListScreen::makePullable(std::function<void()> load, std::function<void()> giveUp)
{
    constexpr int patience = 5'000;
    // The clock starts before the load, so a load that answers at once can still stop it through
    // endPull.
    m_load = [this, load = std::move(load)] {
        m_watchdog.start(patience);
        load();
    };
    connect(&m_watchdog, &ClockTimer::fired, this, std::move(giveUp));
    m_refresh.createHeaderView();
}

void ChatListScreen::endPull()
{
    m_watchdog.stop();
    m_refresh.finishReloadingData();
}

Hud *ChatListScreen::showWaitingSign(ViewController *over)
{
    return Hud::show({.text = u"正在加载数据...\n请稍等"_s,
                      .waiting = true,
                      .minimumSize = {136, 136},
                      .holdsNothing = true},
                     over);
}

void ChatListScreen::sayLoadingFailed() { Alert::show(u"温馨提示"_s, u"数据加载失败"_s, {u"确认"_s}); }

bool ChatListScreen::appSlides() { return ZVContactsUtil::shareInstance().appType != 4; }

void ChatListScreen::open(ViewController *screen, bool animated)
{
    // The caller hands the screen over in either case; without a navigation controller it is
    // deleted here.
    if (NavigationController *navigation = navigationController())
        navigation->push(screen, animated);
    else
        delete screen;
}

void ChatListScreen::openConversation(const SMEncUser &conversation, const ConversationSettings &settings,
                                      bool animated)
{
    ChatMarkers::chatUserId.set(conversation.userId);
    open(conversationScreen(settings), animated);
}

void ChatListScreen::forgetServiceAssistantsCount(const QString &owner)
{
    const SMEncUser assistant{
        .userId = ChatKinds::serviceAssistant, .chatUserId = owner, .sceneType = ChatScenes::standard};
    UnreadCounters::conversations().remove(assistant.unreadKey());
}

void ChatListScreen::openServiceChat(const ServiceDeskChat &wish, bool animated)
{
    // Takes down the sign of an earlier request that is still waiting, before its context is
    // replaced.
    giveUpOpening();
    m_opening = std::make_unique<QObject>();
    m_openingSign = showWaitingSign(this);
    m_awaitsDesk = true;
    const auto opened = [this, animated](ViewController *screen) {
        // Waiting must end before the push. The push makes this screen disappear, and
        // giveUpOpening would then destroy the context of the talk that has just opened.
        endWaiting();
        if (isAwaited(this))
            open(screen, animated);
        else
            delete screen;
    };
    ZVCommunicationApi::getChatWithCustomControllerWithAppID(wish, m_opening.get(), opened,
                                                             [this] { endWaiting(); });
}

void ChatListScreen::giveUpOpening()
{
    // Once a screen has opened or the request has failed, the context is kept; viewWillAppear
    // drops it when the reader comes back.
    if (!m_awaitsDesk) return;
    endWaiting();
    m_opening.reset();
}

void ChatListScreen::endWaiting()
{
    m_awaitsDesk = false;
    if (Hud *sign = std::exchange(m_openingSign, nullptr)) sign->hide();
}
