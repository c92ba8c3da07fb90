#pragma once

#include <QString>

// One thing that the chat's screens tell the chat model about what the reader sees. It is a user default that
// never reaches the file, so it ends with the app.
class ChatMarker
{
public:
    constexpr explicit ChatMarker(const char *key) : m_key(key) {}

    // A null text while it is absent.
    QString text() const;
    // Nothing is the same as an empty text, so a message without an id never counts as open.
    bool is(const QString &value) const { return !value.isEmpty() && text() == value; }
    void set(const QString &value) const;
    void remove() const;

private:
    QLatin1StringView m_key;
};

namespace ChatMarkers {

// What is in front, and so not counted as unread: a `conversation`, the `userId` of an advertisement, or one
// of the lists below.
inline constexpr ChatMarker nrtIsStoreMsg{"nrtIsStoreMsg"};
inline constexpr QLatin1StringView recentList{"allReceiveMsg"};
inline constexpr QLatin1StringView advertisementList{"NoReceiveAdMsg"};
inline constexpr QLatin1StringView customerList{"NoReceiveCusMsg"};
// By its record: whoever talks with the reader there may also write in a group or at a desk. Empty for none.
QString conversation(qint64 record);

// The `userId` of the conversation that is open or being opened. A list that appears empties it.
inline constexpr ChatMarker chatUserId{"chatUserId"};
// The `marker()` of the open advertisement.
inline constexpr ChatMarker chatAdUserId{"chatAdUserId"};

void removeAll();

} // namespace ChatMarkers
