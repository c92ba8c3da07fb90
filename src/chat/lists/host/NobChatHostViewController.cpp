/*
 * Holds the two chat tabs in one screen and keeps their unread badge in step with the stored
 * counters. A notification, a change in the store or a change of user can lead to a recount, and
 * the badge is announced only when it differs. Each appearance compares the present user id with
 * the one last welcomed and asks for the people nearby when they differ. A waiting sign then stays
 * up until the answer comes or a timer of ten seconds runs out.
 */
#include "NobChatHostViewController.h"

#include <QCoreApplication>
#include <algorithm>
#include <chat/lists/contacts/NearbyPeople.h>
#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/services/ZVContactsUtil.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatNames.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <climits>
#include <core/doors/FrameDoors.h>
#include <core/state/Notifications.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>

namespace {

// The back control, to an app of type 3: it closes the chat itself.
constexpr NotificationName storyWanted{"myStoryBtnClicked"};

} // namespace

NobChatHostViewController *NobChatHostViewController::sharNobChatHostViewController()
{
    // QPointer turns null once the host is destroyed, so a later call makes a new one instead of
    // returning a dangling pointer. Without a key window the application object becomes the
    // keeper.
    static QPointer<NobChatHostViewController> host;
    QObject *window = PhoneWindow::key();
    if (!host) host = new NobChatHostViewController(window ? window : QCoreApplication::instance());
    return host;
}

NobChatHostViewController::NobChatHostViewController(QObject *keeper)
    : ZVNaviBootViewController(u"News/Chat/ChatHostView.qml"_s, keeper)
{
    for (ViewController *page : m_pages) page->takenBy(this, this);
    NotificationCenter::instance().observe(Notifications::reloadNumberTitle, this,
                                           [this](const Notification &) { reloadNumberTitle(); });
    connect(&m_patience, &ClockTimer::fired, this, &NobChatHostViewController::endWaiting);
    connect(&chatStore(), &SMCoreDataUtile::damagedFileSetAside, this,
            &NobChatHostViewController::tellOfDamage);
    connect(&chatStore(), &SMCoreDataUtile::changed, this, [this] {
        if (m_contacts.hasAppeared()) reloadNumberTitle();
    });
    connect(&chatModel(), &ZVMessageCenterModel::userChanged, this, [this] {
        // An empty optional differs from every id, so the next welcomeReader() asks again even if
        // the same reader returns. While the host is off screen, that waits for viewDidAppear().
        m_loginUserId.reset();
        if (hasAppeared()) welcomeReader();
    });
}

void NobChatHostViewController::viewDidLoad()
{
    setNavbackGround(m_sceneTitle.isEmpty() ? u"在线"_s : m_sceneTitle);
    takeSettings();
}

void NobChatHostViewController::setNavbackGround(const QString &title)
{
    setTitle(title);
    changeBar([&](ChatBarLook &bar) {
        bar.titleColor = QColor(242, 242, 242);
        bar.titleSize = 22;
        bar.measureTitle(title);
    });
}

void NobChatHostViewController::takeSettings()
{
    changeBar([](ChatBarLook &bar) {
        bar.color = ZVContactsUtil::shareInstance().getSkinColor();
        bar.hasBack = ZVContactsUtil::shareInstance().isNeedReturn;
    });
    m_messages.fitIntoHome();
    m_contacts.fitIntoHome();
}

// A screen that was pushed may have hidden the main menu.
void NobChatHostViewController::viewWillAppear()
{
    if (m_messages.bottomRoom() > 0) FrameDoors::open().hideMainMenu(false);
}

void NobChatHostViewController::viewDidAppear()
{
    // Drops the marker that AdlistViewController::choose() sets for the advertisement it opens.
    ChatMarkers::chatAdUserId.remove();
    welcomeReader();
    tellOfDamage();
}

void NobChatHostViewController::welcomeReader()
{
    const QString reader = ChatOwner::userId();
    // The new id is stored before the comparison decides. On the first appearance nothing is
    // stored yet, so even an empty id counts as a new reader.
    if (std::exchange(m_loginUserId, reader) != reader) getNearUserData();
    reloadNumberTitle();
}

void NobChatHostViewController::tellOfDamage()
{
    // The order matters: the report is not taken before the screen has appeared. Damage that is
    // signalled earlier is told by viewDidAppear(), which calls this again.
    if (hasAppeared() && chatStore().takeDamageReport()) ChatListScreen::sayLoadingFailed();
}

QList<ViewController *> NobChatHostViewController::shownScreens() const
{
    return QList{m_pages[m_currentTab]} + childControllers();
}

void NobChatHostViewController::selectTab(int tab)
{
    if (tab == m_currentTab || tab < 0 || tab > 1) return;
    // Going from tab 0 to tab 1, the exchange yields 0: page 0 is told that it has gone while
    // m_currentTab is already 1. The new page counts as appeared only if the host itself does.
    m_pages[std::exchange(m_currentTab, tab)]->setAppeared(false);
    m_pages[tab]->setAppeared(hasAppeared());
    Q_EMIT currentTabChanged();
}

void NobChatHostViewController::getNearUserData()
{
    constexpr int patience = 10'000;
    // Hides the sign of an earlier question first; once the member is overwritten below, nothing
    // here could reach that sign any more.
    endWaiting();
    m_waitingSign = ChatListScreen::showWaitingSign(this);
    m_patience.start(patience);
    const auto nameOfNew = [](const QString &) { return u"匿名用户"_s; };
    // The callback keeps the sign of its own question. A late answer still hands its people to the
    // contacts, but it must not end the waiting for a newer question, whose sign is another one.
    NearbyPeople::ask(nameOfNew, this, [this, sign = m_waitingSign](const NearbyPeople::Answer &answer) {
        m_contacts.take(answer);
        if (sign == m_waitingSign) endWaiting();
    });
}

void NobChatHostViewController::endWaiting()
{
    m_patience.stop();
    // The member is emptied before the sign is hidden, so a second call, such as an answer after
    // the timeout, finds nothing to do. A sign that was destroyed meanwhile reads as null too.
    if (Hud *sign = std::exchange(m_waitingSign, nullptr)) sign->hide();
}

// Groups and system messages count too; service conversations do not. Without a reader every key would fit.
void NobChatHostViewController::reloadNumberTitle()
{
    const QString reader = ChatOwner::userId(), own = reader + ChatScenes::standard;
    const QVariantMap counts = reader.isEmpty() ? QVariantMap() : UnreadCounters::conversations().all();
    qint64 sum = 0;
    for (auto count = counts.begin(); count != counts.end(); ++count)
        if (count.key().contains(own)) sum += UnreadCounters::countOf(*count);
    // The sum is kept in 64 bits and clamped before it is narrowed: a total of 2147483648 becomes
    // 2147483647 and does not turn negative.
    const ChatBadge badge = ChatBadge::onTab(int(std::clamp<qint64>(sum, INT_MIN, INT_MAX)));
    if (std::exchange(m_badge, badge) != badge) Q_EMIT badgeChanged();
}

// Not while it slides in: that is the second half of a double click on the screen before.
void NobChatHostViewController::backAction()
{
    if (hasAppeared()) returnButton();
}

void NobChatHostViewController::returnButton()
{
    const int appType = ZVContactsUtil::shareInstance().appType;
    const bool leadsHome = appType == 1 || appType == 4;
    // Types 1 and 4 pop the screen and post the change of view controller, 2 only pops, 3 only
    // posts its own notification, and other types do nothing. Without a navigation controller the
    // notifications still go out.
    if (navigationController() && (leadsHome || appType == 2)) navigationController()->pop();
    if (leadsHome) NotificationCenter::instance().post(Notifications::viewControllerChange);
    if (appType == 3) NotificationCenter::instance().post(storyWanted);
}
