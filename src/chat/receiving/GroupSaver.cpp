/*
 * Takes in a group message: refuses one without a group, ends early on one that is already stored,
 * and then parts by whether the group is open on the screen. An open group's message is stored and
 * handed to the screen; a closed group's also raises the count and may sound or vibrate. Both
 * paths stamp the conversation and save before they announce anything, so that listeners find the
 * row in the store.
 */
#include "GroupSaver.h"

#include "ChatDocument.h"
#include "Reception.h"

#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <kit/device/SystemSounds.h>

namespace {

SMEncUser groupOf(const ZVMessageEntity &message, const ChatDocument &document)
{
    return Conversations::group(message.squareid,
                                document.squareName.isEmpty() ? u"群聊"_s : document.squareName,
                                message.appid.isEmpty() ? QString() : GroupStates::sameApp);
}

void addClosedGroupsRow(const SMEncUser &group, const ZVMessageEntity &message, const ChatDocument &document)
{
    // `groupRow` keeps the marks for line breaks and names the group as receiver. For a closed
    // group both are replaced, by the converted text and by the reader's id.
    SMEncChat row = document.groupRow(group, ChatTime::nowInSeconds(), message.msgid);
    row.msgContent = document.storedContent();
    row.receiverid = ChatOwner::userId();
    chatStore().append(row);
    Conversations::setPreview(group.id, document.preview());
}

void saveForOpenGroup(const ZVMessageEntity &message, const ChatDocument &document)
{
    if (document.isPlain()) {
        const SMEncUser group = groupOf(message, document);
        Conversations::stamp(group.id);
        // To the microsecond, like the reader's own: else an answer could be sorted before its question.
        const SMEncChat row = chatStore().append(document.groupRow(group, ChatTime::now(), message.msgid));
        // Made from the stored row, whose text still has its marks for line breaks, and not from
        // `document.preview()`.
        Conversations::setPreview(group.id, MessageKinds::preview(document.kind, row.msgContent));
        Reception::save();
    }
    // Also runs for a kind that is not stored: the screen gets the message itself.
    Reception::announce(Notifications::openGroupMessage, {{u"GroupMessage"_s, QVariant::fromValue(message)}});
}

void saveForClosedGroup(const ZVMessageEntity &message, const ChatDocument &document, bool isNewGroup)
{
    const SMEncUser group = groupOf(message, document);
    // The message that brings a new group raises no count.
    if (!isNewGroup) Reception::count(group);
    if (group.userSex == GroupStates::sounds) SystemSounds::play(SystemSounds::message);
    if (group.positonLong == GroupStates::vibrates) SystemSounds::play(SystemSounds::vibration);
    Conversations::stamp(group.id);
    if (document.isPlain()) addClosedGroupsRow(group, message, document);
    Reception::save();
    // By now the group is counted, stamped and saved even for an unknown type; only the row and
    // the announcement are left out.
    if (!document.isPlain()) return Reception::drop(message, "its type is unknown");
    Reception::announce(Notifications::newMessageForLists);
}

} // namespace

void ChatSavers::group(const ZVMessageEntity &message)
{
    if (message.squareid.isEmpty()) return Reception::drop(message, "it names no group");
    const ChatDocument document = ChatDocument::of(message);
    const std::optional<SMEncUser> stored = Conversations::findGroup(message.squareid);
    if (stored && chatStore().message<SMEncChat>(stored->id, message.msgid)) return Reception::save();
    if (ChatMarkers::chatUserId.is(message.squareid)) return saveForOpenGroup(message, document);
    // The reader's own message, sent back with an app id, is left out without a save. This comes
    // after the test for the open group, where such a message is still handled.
    const bool isOwnComingBack = document.fromid == ChatOwner::userId() && !message.appid.isEmpty();
    if (!isOwnComingBack) saveForClosedGroup(message, document, !stored);
}
