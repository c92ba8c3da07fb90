/*
 * Runs the screen of one conversation and joins its table, keyboard, history and partner. Text
 * from the keyboard goes to the shared outbox, whose signals bring the message back into the
 * history; notices of new messages make the history load again from the store. A screen goes from
 * loading to Stage::Open and ends in Stage::Left, after which it takes no more part. Several
 * conversations can be open at once, so openConversations keeps their order, and the last one is
 * brought to the front again when the one above it leaves.
 */
#include "ChatViewController.h"

#include "PrivateChat.h"

#include <chat/groups/GroupPartner.h>
#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/sending/Outbox.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/services/ZVContactsUtil.h>
#include <chat/store/SMCoreDataUtile.h>
#include <core/doors/AdvertisingDoors.h>
#include <kit/device/AppState.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/TextCut.h>

namespace {

// Those that have appeared and were not left, the frontmost last. A page that a link has opened can lay a
// conversation over another one, which then neither disappears nor appears again.
QList<ChatViewController *> openConversations;

// Of "你好,林晚舟上线啦!".
QString nameInSignInNotice(const QString &notice)
{
    // Takes all that follows the first comma and cuts it at the last arrival phrase: "你好,A,B上线啦!"
    // gives "A,B". A notice without a comma gives an empty name and so the nameless user.
    const QString name = notice.section(u',', 1).section(u"上线啦!"_s, 0, -2);
    return name.isEmpty() ? ChatOwner::namelessUser() : name;
}

} // namespace

ChatViewController::ChatViewController(const ConversationSettings &settings)
    : ZVNaviBootViewController(u"News/Chat/ChatView.qml"_s), m_settings(settings),
      m_partner(ChatPartner::of(settings)),
      m_keyboard(m_partner->look().kind == ConversationLook::Advertisement), m_history(*m_partner, m_table)
{
    constexpr int longestTitle = 100;
    setTitle(TextCut::left(m_partner->name(), longestTitle));
    for (QObject *part : std::initializer_list<QObject *>{&m_table, &m_keyboard})
        QJSEngine::setObjectOwnership(part, QJSEngine::CppOwnership);
    // Has to come before joinKeyboard(), which connects mentions only if m_group is there.
    if (auto *group = dynamic_cast<GroupPartner *>(m_partner.get()))
        m_group = std::make_unique<GroupChat>(*group, m_history, m_table, this);
    joinTable();
    joinKeyboard();
}

ChatViewController::~ChatViewController()
{
    delete existingItem(); // before the parts that it shows
    // Does nothing if the screen has been left already.
    leave();
}

void ChatViewController::joinTable()
{
    using Table = ConversationTable;
    connect(&m_table, &Table::olderRowsWanted, this, &ChatViewController::reloadTableViewDataSource);
    connect(&m_table, &Table::dragBegan, this, [this] {
        if (m_keyboard.activity()) m_keyboard.close();
    });
    connect(&m_table, &Table::sendImageAgain, this,
            [this](const QString &id) { outbox().sendImageAgain(m_partner, id); });
    connect(&m_table, &Table::delegateMessage, &m_history, &ConversationHistory::delegateMessage);
    connect(&m_table, &Table::adButtonOnClickLink, this, &ChatViewController::adButtonOnClickLink);
    connect(&m_table, &Table::tradeCardSelected, this, &ChatViewController::adButtonOnClickLink);
    connect(&m_table, &Table::signInSelected, this, &ChatViewController::openSignedInPerson);
}

void ChatViewController::joinKeyboard()
{
    using Bar = NobSWEmoticonsKeyboard;
    connect(&m_keyboard, &Bar::sendWanted, this, &ChatViewController::sendTextAction);
    connect(&m_keyboard, &Bar::keyboardWillChangeFrame, this, [this] {
        if (m_keyboard.activity()) m_table.scrollToLastRow();
    });
    if (!m_group) return;
    joinMentions();
    connect(m_group->join(), &GroupJoin::failureChanged, this, [this] {
        if (!m_group->join()->failure().isEmpty()) m_keyboard.close(); // its face covers the field
    });
}

void ChatViewController::joinMentions()
{
    NobHPGrowingTextView *field = m_keyboard.textView();
    connect(field, &NobHPGrowingTextView::inputNewWord, this, [this, field](const QString &word) {
        if (word != u"@") return;
        // The choice of a host may end after the field is gone, hence the guarded pointer. If
        // nobody was chosen, the field just gets the focus back.
        m_group->offerHosts([field = QPointer(field)](const std::optional<SysPresenter> &host) {
            if (!field) return;
            host ? field->completeMention(*host) : field->becomeFirstResponder();
        });
    });
    connect(&m_table, &ConversationTable::atPresenter, &m_keyboard, &NobSWEmoticonsKeyboard::mentionAgain);
}

void ChatViewController::viewDidLoad()
{
    ZVNaviBootViewController::viewDidLoad();
    setNavbackGround(title());
    // A screen can be left before it has loaded; it must then not start listening, since leave()
    // won't clean up a second time.
    if (m_stage == Stage::Left) return;
    m_stage = Stage::Open;
    // Listening starts before the history is loaded, so that a message that arrives from here on
    // is noticed.
    listen();
    if (m_group) m_keyboard.textView()->takeMentions();
    m_kept.putInto(*m_keyboard.textView(), m_partner->keptTextKey());
    m_history.load();
    if (m_group) m_group->start();
}

void ChatViewController::setNavbackGround(const QString &title)
{
    changeBar([&](ChatBarLook &bar) { bar.useConversationTitle(title); });
}

void ChatViewController::listen()
{
    const bool isAdvertisement = m_partner->look().kind == ConversationLook::Advertisement;
    NotificationCenter &center = NotificationCenter::instance();
    // Advertisements have a notification of their own; the other conversations share one. Either
    // way the rows are read from the store, not from the notification.
    center.observe(isAdvertisement ? Notifications::newAdForConversation
                                   : Notifications::newMessageForConversation,
                   this, [this](const Notification &) { m_history.loadData(); });
    if (isAdvertisement)
        center.observe(Notifications::adReplyFailed, this,
                       [this](const Notification &posted) { sendAdMessageFaile(posted); });
    m_table.observe(Notifications::messageDeletionWanted, this,
                    [this](const Notification &posted) { deleteMessage(posted); });
    m_table.observe(Notifications::chatLinkTapped, this, [this](const Notification &posted) {
        openUrlWithUrlString(posted.userInfo.value(u"CHATURL"_s).toString());
    });

    connect(&outbox(), &Outbox::messageAdded, this, [this](qint64 conversation, const QString &id) {
        // The outbox serves all conversations, so the id decides whether a signal concerns this
        // screen.
        if (conversation == m_partner->conversation()) showOwnMessage(id);
    });
    connect(&outbox(), &Outbox::resultChanged, this, [this](qint64 conversation, const QString &id) {
        if (conversation == m_partner->conversation()) m_history.showResult(id);
    });
    connect(&outbox(), &Outbox::uploadEnded, this, [this](qint64 conversation) {
        if (conversation == m_partner->conversation()) m_table.scrollToLastRow();
    });
    connect(&chatModel(), &ZVMessageCenterModel::userChanged, this,
            &ChatViewController::closeForFormerReader);
    AppState::whenResignsActive(this, [this] {
        // leave() has released the kept text, so a screen that was left must not write to it
        // again.
        if (m_stage == Stage::Open) keepText();
    });
}

void ChatViewController::viewWillAppear()
{
    // A screen that has been left stays out of openConversations even if it appears once more.
    if (m_stage == Stage::Open) comeToFront();
}

// What came while another conversation was in front has only been stored.
void ChatViewController::comeToFront()
{
    // Removing it first keeps each conversation in the list once, with the frontmost at the end.
    openConversations.removeOne(this);
    openConversations << this;
    m_partner->enter();
    if (m_group) m_keyboard.textView()->takeMentions();
    // The first time, viewDidLoad() has already loaded the history; from the second time on it is
    // loaded again here.
    if (std::exchange(m_hasBeenInFront, true)) m_history.loadData();
}

void ChatViewController::uncoverLast()
{
    // A conversation that isn't on show is left alone; it comes to the front by viewWillAppear()
    // when its turn comes.
    if (!openConversations.isEmpty() && openConversations.last()->hasAppeared())
        openConversations.last()->comeToFront();
}

void ChatViewController::viewWillDisappear()
{
    const NavigationController *navigation = navigationController();
    // A screen that is still in the stack is merely covered by another one and stays open. One
    // that was taken out, or has no navigation, is left for good.
    if (!navigation || !navigation->screens().contains(this)) leave();
    chatStore().saveContext();
}

void ChatViewController::sendTextAction(const QString &text)
{
    NobHPGrowingTextView *field = m_keyboard.textView();
    // If the outbox refuses the text, it stays in the field and the reader can try again. The
    // field's mentions are handed over before it is emptied.
    if (m_stage != Stage::Open || !outbox().sendTextAction(m_partner, text, field->mentions())) return;
    field->setText({});
    m_kept.drop();
}

void ChatViewController::keepText() { m_kept.keep(*m_keyboard.textView(), m_partner->keptTextKey()); }

void ChatViewController::showOwnMessage(const QString &messageId)
{
    if (const std::optional<MessageModel> row = m_partner->row(messageId)) m_history.append(*row);
    m_table.scrollToLastRow();
}

void ChatViewController::deleteMessage(const Notification &wish)
{
    m_history.delegateMessage(wish.userInfo.value(u"messageId"_s).toString());
}

void ChatViewController::sendAdMessageFaile(const Notification &failure)
{
    // The notice reports a failure, so the result is always false here.
    outbox().sendMessageIsScuess(*m_partner, false, failure.userInfo.value(u"messageId"_s).toString());
}

void ChatViewController::reloadTableViewDataSource()
{
    // A group gets older messages from the network; without one, and in other conversations, more
    // of the stored rows are shown.
    if (m_group && ZVCommunicationApi::isNetworkEnabled())
        m_group->downLoadGroupChatData();
    else
        m_history.widen();
}

void ChatViewController::openSignedInPerson(const MessageModel &notice)
{
    PrivateChat::open(
        PrivateChat::peer({notice.messageFromUserId}, nameInSignInNotice(notice.messageContent), {}), this);
}

void ChatViewController::openUrlWithUrlString(const QString &address)
{
    if (m_keyboard.activity()) m_keyboard.close();
    adButtonOnClickLink(address);
}

void ChatViewController::adButtonOnClickLink(const QString &address)
{
    if (address.isEmpty()) return;
    AdvertisingDoors::open().landingPage(address, {}, ZVContactsUtil::shareInstance().getSkinColor());
}

// Leaves this conversation, and with leavesBoth also the one right below it, if there is one. In a
// stack of 5 screens the lower conversation is at 3, and the stack is popped to the screen at 2.
void ChatViewController::goBack(bool leavesBoth)
{
    NavigationController *navigation = navigationController();
    const QList<ViewController *> stack = navigation ? navigation->screens() : QList<ViewController *>();
    // Not while it slides in: that is the second half of a double click on the screen before.
    if (stack.size() > 1 && !(isOnTop() && hasAppeared())) return;
    auto *lower = leavesBoth && stack.size() >= 3
                      ? qobject_cast<ChatViewController *>(stack[stack.size() - 2])
                      : nullptr;
    // The lower one leaves first and so drops out of openConversations; otherwise leaving this one
    // would bring it to the front for a moment.
    if (lower) lower->leave();
    leave();
    lower ? navigation->popTo(stack[stack.size() - 3]) : pop(true);
}

// Whatever was pushed on it goes too.
void ChatViewController::closeForFormerReader()
{
    // The partner still holds the reader it was made for, so the same reader's return closes
    // nothing.
    if (m_partner->reader() == ChatOwner::userId()) return;
    leave();
    NavigationController *navigation = navigationController();
    // Place 0 stands for the root of the stack or for no navigation at all, and the screen is
    // dismissed. At -1 it is no longer in the stack, and leaving it is enough.
    const qsizetype place = navigation ? navigation->screens().indexOf(this) : 0;
    if (place > 0) navigation->popTo(navigation->screens()[place - 1], false);
    if (place == 0) dismiss();
}

void ChatViewController::leave()
{
    // The exchange lets the steps below run once, however many ways lead here. It also marks a
    // screen that never opened, so that viewDidLoad() stops early.
    if (std::exchange(m_stage, Stage::Left) != Stage::Open) return;
    // The text must be kept before release(), which gives it up.
    keepText();
    m_kept.release(); // the conversation may open again before this screen has slid away
    NotificationCenter::instance().forget(this);
    // The screen can live on while it slides away, and signals would still reach it without this.
    disconnect(&outbox(), nullptr, this, nullptr);
    disconnect(&chatModel(), nullptr, this, nullptr);
    m_history.stop();
    m_pictures.stop();
    m_voices.stop();
    if (m_group) m_group->stop();
    m_partner->leave();
    // Read before the removal, which changes the end of the list. Only the frontmost conversation
    // uncovers another, and its partner has left by then, so the next one can set its own markers.
    const bool wasInFront = openConversations.endsWith(this);
    openConversations.removeOne(this);
    if (wasInFront) uncoverLast();
}
