#pragma once

#include "HomeStory.h"

#include <QTest>
#include <chat/conversation/ChatViewController.h>
#include <chat/lists/host/NobChatHostViewController.h>
#include <chat/store/Conversations.h>
#include <core/doors/AccountDoors.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/NavigationController.h>

// Steps that the stories about the chat share.
namespace ChatStory {

inline NobChatHostViewController *chatHome()
{
    return NobChatHostViewController::sharNobChatHostViewController();
}

inline bool opensChat(Story &phone, const QString &entry = "menu:聊天")
{
    return phone->tap(entry) && phone->holds("tab:消息") &&
           Phone::waitFor([] { return Hud::texts().isEmpty(); });
}

inline bool isRegistered(Story &phone)
{
    return Phone::waitFor([&] { return !phone.platform.push().users().isEmpty(); });
}

inline bool isPresent(Story &phone)
{
    return Phone::waitFor(
        [&] { return phone.platform.push().users().contains(ChatOwner::userId().toUtf8()); });
}

inline bool startsInChat(Story &phone)
{
    phone.start();
    return phone->losesSight("launch image") && isPresent(phone) && opensChat(phone) &&
           phone->holds("row:江边夜话");
}

inline bool startsInChatAs(Story &phone, const QString &account, const QString &password)
{
    if (!HomeStory::startsAtHome(phone)) return false;
    AccountDoors::open().login(nullptr);
    return HomeStory::logsIn(phone, account, password) && isPresent(phone) && opensChat(phone) &&
           phone->holds("row:江边夜话");
}

// One process holds one phone, so two take turns.
inline void putAsideFor(Story &phone, const QByteArray &home)
{
    phone.stop();
    Phone::waitFor([&] { return phone.platform.push().users().isEmpty(); });
    qputenv("ZENVORNEWS_HOME", home);
}

// Keeps the finger on it until the sheet comes.
inline bool holdsAndChooses(Story &phone, const QString &name, const QString &button)
{
    if (!phone->holds(name)) return false;
    const QQuickItem *thing = phone->item(name);
    const QPoint place = thing->mapToScene({thing->width() / 2, thing->height() / 2}).toPoint();
    QTest::mousePress(phone->view(), Qt::LeftButton, {}, place);
    const bool isAsked = Phone::waitFor([] { return Alert::current() != nullptr; });
    phone->release(place);
    return isAsked && phone->tap(button) && phone->losesSight(button);
}

// The one on top; none while a list is.
inline ChatViewController *conversation()
{
    return qobject_cast<ChatViewController *>(chatHome()->navigationController()->top());
}

inline bool opensConversation(Story &phone, const QString &name)
{
    return phone->tap("row:" + name) && phone->holds("message field") &&
           Phone::waitFor([] { return conversation()->hasAppeared(); });
}

inline MessageModel lastRow()
{
    return conversation()->dataArry().value(conversation()->dataArry().size() - 1);
}

inline bool says(Story &phone, const QString &text)
{
    if (!phone->type("message field", text)) return false;
    phone->press(Qt::Key_Return);
    return true;
}

// Waits until somebody else has the last word.
inline bool isAnswered()
{
    return Phone::waitFor([] { return !lastRow().isOwn(); });
}

} // namespace ChatStory
