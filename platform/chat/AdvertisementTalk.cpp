// Advertisements that come as messages, and what reading and answering them brings.
#include "platform/accounts/People.h"
#include "platform/coins/Ledger.h"
#include "platform/push/PushMessages.h"

namespace platform {

namespace {

constexpr qint64 coinsForReading = 2;
// The ids of the messages sent by pushAdvertisement; rewardReading pays for no others.
const char pushedAdvertisementsTable[] = "pushedAdvertisements";

// Stores the id before the message goes out, so that a phone that answers at once already finds it
// known.
QString pushAdvertisement(const Order &order)
{
    const QString id = newId();
    order.world.store.put(pushedAdvertisementsTable, id, true);
    const QJsonObject content{{"img", order.world.picture("sea-advertisement", 480, 270)},
                              {"text", order.text()},
                              {"url", order.world.address("portal", "/guide")}};
    // The id stored above travels here as "msgid". The "Id" of the outer body is a different one
    // and earns nothing.
    const QJsonObject inner{{"iconPath", order.world.picture("icon-lanwan", 96, 96)},
                            {"userName", "澜湾商圈"},
                            {"fromid", publisherId()},
                            {"msgid", id},
                            {"sendTime", dateText(QDateTime::currentDateTime())},
                            {"content", QJsonArray{content}}};
    // The inner object is put in as JSON text, not as an object, so a reader has to parse
    // "Content" a second time.
    const QJsonObject body{
        {"Code", "AdJQYX"}, {"Id", newId()}, {"fromid", publisherId()}, {"Content", jsonText(inner)}};
    const Packet product{{"ProductType", "4"}, {"ProductSecondType", "2"}};
    return pushToAll(order.world, platformMessage("BUSI_MSG", wrappedObject(body), product));
}

// The credential says who is paid.
Reply rewardReading(const Call &call)
{
    const QString id = call.text("MsgId");
    // The transfer's id is made of user and message: user u1 reading message m7 gives
    // "advertisement message u1 m7" each time. A repeated request therefore names the same
    // transfer, while another reader of m7 has his own.
    const Ledger::Transfer reward{u"advertisement message %1 %2"_s.arg(call.userId, id), Ledger::house,
                                  call.userId, coinsForReading, "阅读广告消息"};
    // The ledger is not touched for an unknown id. Any outcome but Booked is answered with 0
    // coins, so the phone is told of a gain only when this very call brought it.
    const bool isPaid = call.world.store.value(pushedAdvertisementsTable, id).toBool() &&
                        call.the<Ledger>().transfer(reward) == Ledger::Outcome::Booked;
    return done({{"GoldNum", isPaid ? coinsForReading : 0}});
}

Reply takeReply(const Call &call)
{
    // A reply must name its message and have a text or a picture; either is enough.
    if (call.text("MsgId").isEmpty() || (call.text("Content").isEmpty() && call.text("Pic").isEmpty()))
        return refused("回复不能为空");
    return done();
}

const Registration advertisementTalk("chat", [](Theme &theme) {
    theme.on("GoldSubLedger", rewardReading);
    theme.on("GetReply", takeReply);
    theme.command("push advertisement TEXT", "a message with a picture", pushAdvertisement);
});

} // namespace

} // namespace platform
