/*
 * Runs one attempt at a time to join a group. The request goes out over the push channel, and a
 * timer ticks each second under a waiting sign until a confirmation, the seventh tick or
 * `endWaiting`. Success is kept in the group's record, a missing answer as the text of `failure`.
 */
#include "GroupJoin.h"

#include "GroupPartner.h"

#include <session/LoginAndRegister.h>

GroupJoin::GroupJoin(GroupPartner &group, ViewController *screen) : m_group(group), m_screen(screen)
{
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
    connect(&m_timer, &ClockTimer::fired, this, &GroupJoin::motionTime);
}

void GroupJoin::start()
{
    if (m_group.receiverData().tradeImage == GroupStates::joined) return;
    // An attempt made over the old connection is ended first; with its timer running,
    // `getGroupSquareid` would return without asking.
    endWaiting();
    getGroupSquareid();
}

void GroupJoin::getGroupSquareid()
{
    if (m_timer.isActive()) return;
    PushChannel *channel = session()->pushChannel();
    if (!channel || channel->GetGroupChatWithUserId(m_group.reader(), m_group.groupId()) != 1)
        return m_group.setJoined(false);
    m_ticks = 0;
    m_timer.start(1'000, true);
    m_sign = Hud::show({.text = u"正在加入群组...\n请稍等"_s,
                        .waiting = true,
                        .minimumSize = {136, 136},
                        .holdsNothing = true},
                       m_screen);
}

void GroupJoin::motionTime()
{
    constexpr int patience = 7;
    if (++m_ticks < patience) return;
    endWaiting();
    setFailure(u"加入%1群组失败,点击可以重新加入"_s.arg(m_screen->title()));
}

void GroupJoin::getGroupSquareidScuess(const QString &groupId)
{
    // A confirmation after the seventh tick still counts and clears the failure.
    if (!groupId.isEmpty() && groupId != m_group.groupId()) return;
    endWaiting();
    setFailure({});
    m_group.setJoined(true);
}

void GroupJoin::endWaiting()
{
    m_timer.stop();
    if (m_sign) m_sign->hide();
    m_sign = nullptr;
}

void GroupJoin::setFailure(const QString &text)
{
    if (std::exchange(m_failure, text) != text) Q_EMIT failureChanged();
}
