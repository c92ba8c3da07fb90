#pragma once

#include <session/SessionNames.h>

// What modules announce to each other: who posts it, and what travels with it. A name that only one module
// uses stands in that module.
namespace Notifications {

// The phone-binding screen, when the number is bound.
inline constexpr NotificationName bindPhoneSuccess{"BindPhoneSuccess"};
// The app and the profile screen. User info: "Name", "HeadIcon", "Description", "UserSex".
inline constexpr NotificationName refreshUserInformation{"ZVRefreshUserInfomation"};

// The coin screens: the main menu is to go, and to come back.
inline constexpr NotificationName hideMenu{"ZVHIDDENMENU"};
inline constexpr NotificationName showMenu{"ZVSHOWMENU"};
// A menu entry's screen that was left: the reader returns to where the entry was chosen.
inline constexpr NotificationName backView{"ZVBackView"};
// The chat, when it is left: the home becomes the window's root.
inline constexpr NotificationName viewControllerChange{"VeiwControllerChange"};
// The square, when an answer to the reader has come.
inline constexpr NotificationName squareMessage{"HDUserDefaultNotificationToRefreshMessage"};

// The app, after a push: a column has news. Object: a map with "PartId" and "FirstPartId".
inline constexpr NotificationName updatePartNews{"UpdatePartNews"};
// The pager: the reader has seen a column's news. Object: the column's id.
inline constexpr NotificationName removeUpdatePart{"RemoveUpdatePart"};
// The app, after a push: the first-level columns have changed. Object: the push's body as a map.
inline constexpr NotificationName queryFirstPartsAll{"QueryFirstPartsAll"};

// The app: there are games to play. Object: the list of their codes.
inline constexpr NotificationName updateGold{"UpdateGoldNoti"};
// The app and the coin screens: no game is left.
inline constexpr NotificationName earnGoldFinished{"EarnGoldFinishFinal"};
// The coin and the pay screens: a game may have been played.
inline constexpr NotificationName earnGoldFinish{"EarnGoldFinish"};

// The pay desk, when a payment has ended. Object: "true" or "false". It does not say whose payment: who began
// one is told through its door.
inline constexpr NotificationName goldPayFinished{"GoldPayFinished"};

// Whoever asks a price: the pager is to open the login, or the screen on which coins are bought.
inline constexpr NotificationName loginWanted{"LoginAndRegisterAction"};
inline constexpr NotificationName rechargeWanted{"chongzhi"};
// The same wish for coins, from within an article.
inline constexpr NotificationName articleRechargeWanted{"NewSDetailChonging"};

// The interface manager: the audio bar has moved on to another track.
inline constexpr NotificationName audioTrackChosen{"AudioPlayerViewPlayFromHTTPSelected"};
// The audio bar: playing began or ended, so the play buttons of the lists look different.
inline constexpr NotificationName audioStateChanged{"UpdataTableList"};

// The share panel, after a tap on a target: the places that were collected are to be sent.
inline constexpr NotificationName uploadLocationInfo{"SMDataCollectionUploadLocationInfoNotification"};
// The app: an address from outside says that a payment went through. Object: "true". Any program can open
// such an address, so this is never proof of a payment.
inline constexpr NotificationName alipayCenter{"alipayCenter"};

// A picture of a pager was tapped; the pager shows another page.
inline constexpr NotificationName photoTapped{"PhotoViewTapHiddenNav"};
inline constexpr NotificationName photoIndexChanged{"ChangePhotoViewIndex"};

// A list of comments: the reader wants to answer a reply. Object: the reply as JSON.
inline constexpr NotificationName respondToComment{"respondToDataForComment"};
// All comments, after their first page. User info: "key", the comments; "key1", their count; "newsId",
// their item.
inline constexpr NotificationName commentsLoaded{"PosterTwo"};

} // namespace Notifications
