#pragma once

#include <QVariantMap>
#include <chat/store/ChatRecords.h>
#include <kit/NotificationCenter.h>
#include <session/ZVMessageEntity.h>

// The steps that all savers share. They run while the push channel hands the message out, which acknowledges
// it afterwards; from then on the message exists only here.
namespace Reception {

// Has the message on the disk, or lets it come again. A message that is known already ends here too: the save
// of its first arrival may be the one that failed.
void save();
void withhold();
// The log names the message, never its text.
void drop(const ZVMessageEntity &message, const char *reason);

// Whether the reader has this conversation before her or him.
bool isInFront(const SMEncUser &conversation);
// One more unread message unless it is in front, under the key that it has in the standard scene.
void count(SMEncUser conversation);
void announce(NotificationName name, const QVariantMap &userInfo = {});

} // namespace Reception
