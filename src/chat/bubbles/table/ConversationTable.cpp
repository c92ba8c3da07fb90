/*
 * Keeps the messages of a conversation and, at the same index, the cell laid out for each. Changes
 * from the owner go into m_rows first and reach m_cells only where a cell differs, so the view
 * redraws little. What the view reports comes in by message id, is looked up anew and leaves as a
 * signal, a notification or a menu; an id whose row is gone does nothing. Pictures that arrive
 * late are noted in m_outgrown, and their rows get their new height with the next change of the
 * rows.
 */
#include "ConversationTable.h"

#include "RowCell.h"

#include <chat/bubbles/text/BubbleText.h>
#include <kit/Clock.h>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Alert.h>
#include <kit/network/WebAddress.h>

namespace {

QSet<QString> messageIdsOf(const QList<MessageCell> &cells)
{
    QSet<QString> ids;
    for (const MessageCell &cell : cells) ids.insert(cell.messageId);
    return ids;
}

// The owner hears of a pull when the list has finished letting go, so that it may answer at once.
RefreshList::Source olderRowsOf(ConversationTable *table)
{
    const auto ask = [table] {
        QMetaObject::invokeMethod(table, &ConversationTable::olderRowsWanted, Qt::QueuedConnection);
    };
    return {.getNewData = ask, .lastUpdated = Clock::now};
}

} // namespace

ConversationTable::ConversationTable(QObject *parent) : QObject(parent), m_refresh(olderRowsOf(this))
{
    m_refresh.createHeaderView();
    m_refresh.setEmptyText({});
    m_refresh.setEmptyPicture({});
}

void ConversationTable::setLook(const ConversationLook &look)
{
    if (std::exchange(m_look, look) == look) return;
    // With every id marked as outgrown, cellsOf reuses no cell. This must precede setRows, which
    // reads the set and then empties it.
    m_outgrown = messageIdsOf(m_cells.records());
    setRows(m_rows);
}

void ConversationTable::setRows(const QList<MessageModel> &rows)
{
    const bool wasEmpty = m_rows.isEmpty();
    // A welcome row stays on top when older messages come in, so the first real message below it
    // serves as the anchor.
    const int firstMessage = !wasEmpty && m_cells.at(0).isWelcome ? 1 : 0;
    const std::optional<QString> topId =
        firstMessage < numberOfRows() ? std::optional(m_rows[firstMessage].messageGid) : std::nullopt;
    // This has to run before m_rows is replaced, for it compares the new rows with the former
    // ones.
    const QList<MessageCell> cells = cellsOf(rows);
    m_rows = rows;
    m_outgrown.clear();

    // With a welcome row the anchor is at 1; if it is found at 11 afterwards, 10 older rows have
    // come. An anchor that is gone gives -1, hence no signals. The two signals enclose the change
    // of the cells, so that the view can hold its place.
    const int older = topId ? rowOf(*topId) - firstMessage : 0;
    if (older > 0) Q_EMIT olderRowsComing(firstMessage);
    show(cells);
    if (older > 0) Q_EMIT olderRowsCame(older);
    if (wasEmpty) scrollToLastRow(false);
}

// A row that is as it was keeps its cell.
QList<MessageCell> ConversationTable::cellsOf(const QList<MessageModel> &rows) const
{
    QHash<QString, int> formerRows;
    for (int row = 0; row < numberOfRows(); ++row) formerRows[m_rows[row].messageGid] = row;
    QList<MessageCell> cells;
    for (const MessageModel &message : rows) {
        const int former = formerRows.value(message.messageGid, -1);
        const bool isFirst = cells.isEmpty();
        // A cell is kept only if its message is equal and no picture has come for it since. In a
        // group a row that becomes the first, or ceases to be, is laid out anew as well.
        const bool isSame = former >= 0 && m_rows[former] == message &&
                            !m_outgrown.contains(message.messageGid) &&
                            (m_look.kind != ConversationLook::Group || (former == 0) == isFirst);
        cells << (isSame ? m_cells.at(former) : RowCell::of(message, m_look, isFirst));
    }
    return cells;
}

// Rows come and go by their ids: one that has only moved up is not drawn anew.
void ConversationTable::show(const QList<MessageCell> &cells)
{
    const QSet<QString> before = messageIdsOf(m_cells.records()), after = messageIdsOf(cells);
    // Without a common id there is nothing to preserve, and the replacement at the end does all
    // the work.
    if (before.intersects(after)) {
        // Backwards, so that a removal does not shift the rows still to be visited.
        for (int row = m_cells.count() - 1; row >= 0; --row)
            if (!after.contains(m_cells.at(row).messageId)) m_cells.remove(row);
        // From A B C to X B C, A is already gone, X is inserted at 0, and B and C stay untouched.
        // Rows that have changed places are overwritten where they stand.
        for (int row = 0; row < cells.size() && row <= m_cells.count(); ++row) {
            if (row == m_cells.count() || !before.contains(cells[row].messageId))
                m_cells.insert(row, cells[row]);
            if (m_cells.at(row) != cells[row]) m_cells.set(row, cells[row]);
        }
    }
    // Brings the list to exactly these cells, whatever the steps above have left over.
    m_cells.replace(cells);
}

void ConversationTable::append(const MessageModel &row)
{
    // Heights that were held back are settled now, since the rows change anyway.
    layOutOutgrown();
    m_rows << row;
    m_cells.append({RowCell::of(row, m_look, m_rows.size() == 1)});
    if (m_rows.size() == 1) scrollToLastRow(false);
}

void ConversationTable::layOutAnew(int row)
{
    const MessageCell cell = RowCell::of(m_rows[row], m_look, row == 0);
    if (cell != m_cells.at(row)) m_cells.set(row, cell);
}

void ConversationTable::layOutOutgrown()
{
    // The set is emptied before the loop starts. Ids whose rows have gone meanwhile are passed
    // over.
    for (const QString &messageId : std::exchange(m_outgrown, {}))
        if (const int row = rowOf(messageId); row >= 0) layOutAnew(row);
}

int ConversationTable::rowOf(const QString &messageId) const
{
    const auto found = std::ranges::find(m_rows, messageId, &MessageModel::messageGid);
    return found == m_rows.end() ? -1 : int(found - m_rows.begin());
}

// Gives a copy, so it stays valid when a receiver of a signal changes the rows.
std::optional<MessageModel> ConversationTable::row(const QString &messageId) const
{
    const int number = rowOf(messageId);
    return number < 0 ? std::nullopt : std::optional(m_rows[number]);
}

// The row is found before the edit, so the edit may even change its id. It must not add or remove
// rows, because it works on a reference into the list.
void ConversationTable::change(const QString &messageId, const std::function<void(MessageModel &)> &edit)
{
    const int number = rowOf(messageId);
    if (number < 0) return;
    edit(m_rows[number]);
    layOutAnew(number);
    layOutOutgrown();
}

void ConversationTable::remove(const QString &messageId)
{
    const int number = rowOf(messageId);
    // Goes through setRows so that, in a group, the row that is now the first gets its new layout.
    if (number >= 0) setRows(m_rows.first(number) + m_rows.sliced(number + 1));
}

void ConversationTable::scrollToLastRow(bool animated) { Q_EMIT lastRowWanted(animated); }

void ConversationTable::doneLoadingTableViewData() { m_refresh.finishReloadingData(); }

void ConversationTable::setPlayingVoice(const QString &messageId)
{
    if (std::exchange(m_playingVoice, messageId) != messageId) Q_EMIT playingVoiceChanged();
}

void ConversationTable::observe(NotificationName name, QObject *receiver, NotificationCenter::Handler handler)
{
    NotificationCenter::instance().observe(name, receiver,
                                           [table = QPointer(this), handler](const Notification &told) {
                                               // The handler can outlive the table, hence the
                                               // guarded pointer. Once the table is gone nothing
                                               // passes, not even a notification without an object.
                                               if (table && told.object.value<QObject *>() == table)
                                                   handler(told);
                                           });
}

void ConversationTable::post(NotificationName name, const QVariantMap &userInfo)
{
    NotificationCenter::instance().post(name, QVariant::fromValue<QObject *>(this), userInfo);
}

// Later, for the row may just be coming into being.
void ConversationTable::pictureArrived(const QString &messageId)
{
    const auto reshape = [this, messageId] {
        // Looked up only now, for the row may have moved or gone while the call was waiting.
        const int number = rowOf(messageId);
        if (number < 0) return;
        MessageCell cell = RowCell::of(m_rows[number], m_look, number == 0);
        // The old height is kept so that the rows below do not jump while somebody reads.
        cell.height = m_cells.at(number).height;
        // Noted before the comparison: the cell may look the same here and still need another
        // height.
        m_outgrown.insert(messageId);
        if (cell != m_cells.at(number)) m_cells.set(number, cell);
    };
    QMetaObject::invokeMethod(this, reshape, Qt::QueuedConnection);
}

void ConversationTable::userIconClick(const QString &messageId)
{
    const auto message = row(messageId);
    if (!message || m_look.kind != ConversationLook::Group) return;
    if (!message->isOwn()) return Q_EMIT senderTapped(*message);
    Alert::show(u"提示"_s, u"不能和自己聊天！"_s, {u"我知道了"_s});
}

void ConversationTable::cellImageClick(const QString &messageId)
{
    const int number = rowOf(messageId);
    // An empty frame means that the picture has no size yet, so there is nothing to open.
    if (number >= 0 && !m_cells.at(number).picture.isEmpty()) Q_EMIT onClickImage(messageId);
}

void ConversationTable::playVoice(const QString &messageId)
{
    const int number = rowOf(messageId);
    if (number < 0) return;
    MessageCell cell = m_cells.at(number);
    // Only the cell loses its dot. The row keeps its weidu until the owner changes it, and a new
    // layout goes by that.
    if (!std::exchange(cell.unreadDot, {}).isEmpty()) m_cells.set(number, cell);
    downLoadCellVoice(messageId);
}

void ConversationTable::downLoadCellVoice(const QString &messageId)
{
    const auto message = row(messageId);
    if (!message) return;
    const QString type = message->isOwn() ? u"2"_s : u"1"_s;
    // Made anew at each tap, but equal for the same row, so an observer can tell a second tap on
    // the same voice.
    const QVariantMap voice{{u"button"_s, QVariant::fromValue(VoiceButton{type, type, messageId})},
                            {u"buttonType"_s, type}};
    post(Notifications::voiceTapped, {{u"voiceData"_s, messageId}, {u"voiceDict"_s, voice}});
}

void ConversationTable::adButton(const QString &messageId)
{
    const auto message = row(messageId);
    if (message && WebAddress::isWeb(QUrl(message->url))) Q_EMIT adButtonOnClickLink(message->url);
}

void ConversationTable::followLink(const QString &messageId, const RichLink &link)
{
    const int number = rowOf(messageId);
    if (number < 0) return;
    // In a sign-in notice a link counts as a tap on the row itself.
    if (m_cells.at(number).kind == MessageCell::SignIn) return didSelectRow(messageId);
    // By its place: a name may read like a telephone number, and is then found as one.
    if (const auto mention =
            BubbleText::mentionAt(link.start, m_cells.at(number).text, m_rows[number].mentions))
        return Q_EMIT atPresenter(*mention);
    // A link that is neither a page nor a mail address ends here without effect.
    if (link.kind == RichLink::Web) post(Notifications::chatLinkTapped, {{u"CHATURL"_s, link.address}});
    if (link.kind == RichLink::Mail) OutsideApps::open(link.address);
}

void ConversationTable::offerResending(const QString &messageId)
{
    // The sheet remembers the id and not the row number, which may have changed by the time a
    // button is pressed.
    Alert::showSheet({}, {u"重新发送"_s, u"删除信息"_s, u"取消"_s}, this, [this, messageId](int button) {
        if (button == 0) Q_EMIT sendImageAgain(messageId);
        if (button == 1) Q_EMIT delegateMessage(messageId);
    });
}

void ConversationTable::offerMenu(const QString &messageId)
{
    const int number = rowOf(messageId);
    if (number < 0) return;
    const bool showsText = m_cells.at(number).kind == MessageCell::Words;
    QStringList buttons{u"删除"_s, u"取消"_s};
    if (showsText) buttons.insert(1, u"复制"_s);
    // With "复制" the buttons are 0 delete, 1 copy, 2 cancel; without it 1 is cancel, which is why
    // showsText is asked again. The text is taken when the menu opens and can be copied even if
    // the row goes meanwhile.
    Alert::showSheet({}, buttons, this, [=, this, text = m_rows[number].messageContent](int button) {
        if (button == 0) post(Notifications::messageDeletionWanted, {{u"messageId"_s, messageId}});
        if (button == 1 && showsText && !text.isEmpty()) OutsideApps::copyText(text);
    });
}

void ConversationTable::didSelectRow(const QString &messageId)
{
    const auto message = row(messageId);
    if (!message) return;
    // Goes by the kind of the laid-out cell. There is no default branch, so a compiler can warn
    // when a new kind is not handled here.
    switch (m_cells.at(rowOf(messageId)).kind) {
    case MessageCell::SignIn:
        return Q_EMIT signInSelected(*message);
    case MessageCell::TradeCard:
        if (WebAddress::isWeb(QUrl(message->url))) Q_EMIT tradeCardSelected(message->url);
        return;
    case MessageCell::Words:
    case MessageCell::Photo:
    case MessageCell::Voice:
    case MessageCell::Goods:
        return;
    }
}
