/*
 * Shows three switches of a group and saves a change at once. Vibration and sound stand in the
 * group's record, receiving in a mark in UserDefaults that `GroupPartner::leave` reads. After a
 * change the rows are built anew from what is stored.
 */
#include "ZVGroupChatSetViewController.h"

#include <chat/store/ChatNames.h>
#include <chat/store/SMCoreDataUtile.h>
#include <kit/storage/UserDefaults.h>

ZVGroupChatSetViewController::ZVGroupChatSetViewController(qint64 receiverUser)
    : ZVNaviBootViewController(u"News/Chat/GroupChatSetView.qml"_s), m_receiverUser(receiverUser)
{
    setTitle(u"提醒设置"_s);
    changeBar([](ChatBarLook &bar) { bar.titleColor = Qt::white; });
    showSettings();
}

SMEncUser ZVGroupChatSetViewController::receiverUser() const
{
    return chatStore().find<SMEncUser>(m_receiverUser).value_or(SMEncUser());
}

void ZVGroupChatSetViewController::showSettings()
{
    const SMEncUser group = receiverUser();
    // Any value but `leftForGood` counts as receiving, so a group without a mark shows the switch
    // on.
    const bool receives = UserDefaults::standard().text(group.quitKey()) != GroupStates::leftForGood;
    // The order must match `Row`, as `switchIsChanged` gets the row's number.
    m_rows.replace({{u"震动"_s, group.positonLong == GroupStates::vibrates},
                    {u"提示音"_s, group.userSex == GroupStates::sounds},
                    {u"退出后接收消息"_s, receives}});
}

void ZVGroupChatSetViewController::switchIsChanged(int row, bool on)
{
    const auto group = chatStore().change<SMEncUser>(m_receiverUser, [=](SMEncUser &record) {
        if (row == Vibration) record.positonLong = on ? GroupStates::vibrates : GroupStates::still;
        if (row == Sound) record.userSex = on ? GroupStates::sounds : GroupStates::silent;
    });
    // Without a record there is no group to take the key from, so no mark is set.
    if (group && row == Receiving) on ? addGroup() : setQuitGroupChat();
    chatStore().saveContext();
    showSettings();
}

void ZVGroupChatSetViewController::addGroup()
{
    UserDefaults::standard().set(receiverUser().quitKey(), QString(GroupStates::staysIn));
}

void ZVGroupChatSetViewController::setQuitGroupChat()
{
    // Also puts vibration and sound back on and marks the group as not joined, so that the next
    // start asks to join. The request to quit goes out later, when the conversation is left.
    chatStore().change<SMEncUser>(m_receiverUser, [](SMEncUser &group) {
        group.positonLong = GroupStates::vibrates;
        group.userSex = GroupStates::sounds;
        group.tradeImage = GroupStates::notJoined;
    });
    UserDefaults::standard().set(receiverUser().quitKey(), QString(GroupStates::leftForGood));
}
