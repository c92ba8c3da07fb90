#pragma once

#include <session/SessionNames.h>

// The user defaults that more than one file knows: who writes each, and what it holds.
namespace DefaultsKeys {

// The reader's switches, "1" or "0". The start of the app turns absent ones on.
inline constexpr QLatin1StringView popMessage{"ZV_POPMESSAGE"};
inline constexpr QLatin1StringView playSound{"ZV_PLAYSOUND"};
inline constexpr QLatin1StringView shake{"ZV_SHAKE"};
inline constexpr QLatin1StringView contentFullScreen{"ZV_CONTENTFULLSCREEN"};
// The article's settings: a word for the size of its text.
inline constexpr QLatin1StringView fontSize{"fontSize"};

// UserControl: the number of the theme, and the time at which changed items were last asked for.
inline constexpr QLatin1StringView themeType{"ThemeType"};
inline constexpr QLatin1StringView lastUpdateTime{"LastUpdateTime"};

// The paging cursors of the reader's own comments; the start of the app empties them.
inline constexpr QLatin1StringView maxCreatedTime{"MaxCreatedTime"};
inline constexpr QLatin1StringView minCreatedTime{"MinCreatedTime"};
// The counts on the reader's own page; a logout removes them.
inline constexpr QLatin1StringView myCommentCount{"MyCommentCount"};
inline constexpr QLatin1StringView myCollectionCount{"MyCollectionCount"};

// The author's page: what kind of owner the app has, as the text of a number. The start of the app stores
// that this is not known yet.
inline constexpr QLatin1StringView appOwnerType{"KeyAppOwnerType"};
inline constexpr QLatin1StringView unknownOwnerType{"2"};

// An advertisement that asks for a login: present until that login has led home.
inline constexpr QLatin1StringView loginFromAdvertisement{"loingFromAdSDK"};

// Whoever opens an item, followed by its id: "1" for an article that was read, true for a photo set.
inline constexpr QLatin1StringView articleRead{"KeyDetail"};
inline constexpr QLatin1StringView photoSetRead{"KeyGallDetail"};

} // namespace DefaultsKeys
