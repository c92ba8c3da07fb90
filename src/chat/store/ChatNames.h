#pragma once

#include <kit/NotificationCenter.h>

// The fixed words that the chat's records, documents and screens share.

namespace ChatScenes {

// Talk between people, groups and system messages; also what an advertisement's agent answers.
inline constexpr QLatin1StringView standard{"6f1c2a54-8d3e-4b7a-9c10-5e2d7f80a3b1"};
inline constexpr QLatin1StringView advertisement{"b83d09e7-41a6-4c52-8f9b-27c6d1e4f05a"};
inline constexpr QLatin1StringView redPacket{"NRTNewAdSceneId"};
// A voice spoken in it stays on the phone. No service desk has it.
inline constexpr QLatin1StringView withoutVoices{"0d5b7e92-6c41-4f38-a7d9-3e8c21b64f70"};

} // namespace ChatScenes

// A conversation's `userType`; a person has none. The last four are the `userId` of their records too.
namespace ChatKinds {

inline constexpr QLatin1StringView group{"groupChat_Msg"};
inline constexpr QLatin1StringView service{"customers_msg"};
inline constexpr QLatin1StringView system{"system_msg"};
inline constexpr QLatin1StringView redPacketAssistant{"ad_msg"};
inline constexpr QLatin1StringView serviceAssistant{"custom_msg"};
inline constexpr QLatin1StringView redPacketServiceAssistant{"adCustom_msg"};

} // namespace ChatKinds

// What a group keeps in the spare attributes of its record.
namespace GroupStates {

inline constexpr QLatin1StringView joined{"success"};       // tradeImage
inline constexpr QLatin1StringView notJoined{"faile"};      // tradeImage
inline constexpr QLatin1StringView vibrates{"shake"};       // positonLong
inline constexpr QLatin1StringView still{"stopShake"};      // positonLong
inline constexpr QLatin1StringView sounds{"playSound"};     // userSex
inline constexpr QLatin1StringView silent{"stopplaySound"}; // userSex
inline constexpr QLatin1StringView sameApp{"sameApp"};      // userPosition
inline constexpr QLatin1StringView otherApp{"unSame"};      // userPosition
inline constexpr QLatin1StringView leftForGood{"quite"};    // the user default `SMEncUser::quitKey()`
inline constexpr QLatin1StringView staysIn{"success"};      // the same

} // namespace GroupStates

namespace MessageMarks {

// msgType. A voice has its seconds after the first digit.
inline constexpr QLatin1StringView received{"1"};
inline constexpr QLatin1StringView own{"2"};
inline constexpr QLatin1StringView goods{"4"};
inline constexpr QLatin1StringView tradeCard{"60"};
// The beginning of msgContent.
inline constexpr QLatin1StringView voice{"base64"};
inline constexpr QLatin1StringView picture{"[image]"};

inline constexpr QLatin1StringView unheard{"weiduxiaoxi"}; // chatIsAd of a voice
inline constexpr QLatin1StringView heard{"yiduxiaoxi"};    // the same
inline constexpr QLatin1StringView welcome{"wel"};         // tradeImage of a service desk's first words
inline constexpr QLatin1StringView unread{"unRead"};       // isRead
inline constexpr QLatin1StringView read{"read"};           // isRead

} // namespace MessageMarks

// The chat model: how the reader signs messages, as a person and as a service agent.
namespace DefaultsKeys {

inline constexpr QLatin1StringView chatName{"userName"};
inline constexpr QLatin1StringView chatPhoto{"iconPath"};
inline constexpr QLatin1StringView agentName{"nobCusTomUserName"};
inline constexpr QLatin1StringView agentPhoto{"nobCusTomUserIcon"};
// The scenes of the service desk as the service last listed them.
inline constexpr QLatin1StringView serviceScenes{"serviceScenes"};

} // namespace DefaultsKeys

// The chat model posts these, each after the store was saved.
namespace Notifications {

// A message of a person, a service desk or the system: for the open conversation, or for the lists. Those of
// groups that are not open go to the lists too.
inline constexpr NotificationName newMessageForConversation{"NRTGetNewMsgNotifaction"};
inline constexpr NotificationName newMessageForLists{"NRTGetNewMsgNotifaction2"};
// An advertisement or a red packet: for the open conversation, the recent conversations, their own list.
inline constexpr NotificationName newAdForConversation{"NRTGetAdNewMsNotifaction"};
inline constexpr NotificationName newAdForRecentList{"NRTGetAdNewMsNotifaction2"};
inline constexpr NotificationName newAdForAdList{"NRTGetAdNewMsNotifaction3"};
// A message of the open group. User info: "GroupMessage", the ZVMessageEntity.
inline constexpr NotificationName openGroupMessage{"NRTGetGroupMessageNotifaction"};
// A group was joined. User info: "squareid", empty when the push service does not name the group.
inline constexpr NotificationName groupJoined{"NRTGetGroupSquareidNotifaction"};
// The push service has taken a message of the reader's. User info: "messageId".
inline constexpr NotificationName chatMessageTaken{"NRTSendMessageScuess"};
// The upload of a reply to an advertisement has failed, whatever the name says. User info: "messageId".
inline constexpr NotificationName adReplyFailed{"SendAdMessageScuss"};

} // namespace Notifications
