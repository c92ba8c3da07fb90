/*
 * Sends chat messages on an operator's command, on a visitor's message to the shop, and on a
 * user's registration. Each path builds a document with textDocument and wraps it as a packet. It
 * then goes to all users, to a group's members or to a single user. The switch for greetings and
 * the counter of shown goods are kept in the world, where separate commands and events share them.
 */
#include "platform/chat/ChatDocuments.h"
#include "platform/chat/Directory.h"
#include "platform/chat/GroupTalk.h"
#include "platform/push/PushMessages.h"
#include "platform/push/PushService.h"
#include "platform/shop/Goods.h"

namespace platform {

namespace {

// Set by the greetings commands and read at each registration. It starts as off and is not written
// to the store.
struct GreetingSwitch
{
    bool isOn = false;
};

// Counts on across "push card" and "push goods", which take their goods from the same round.
struct ShownGoods
{
    int count = 0;
};

Packet fromFirstWriter(const World &world, const QString &text)
{
    return chatMessage(textDocument(world, writers().first(), text));
}

// The sender has only an id here, and "sceneType" marks the message as the system's.
Packet fromSystem(const World &world, const QString &text)
{
    return chatMessage(textDocument(world, {publisherId()}, text, {{"sceneType", "system_msg"}}));
}

// Needs at least two writers and one topic group, as neither is checked.
QString pushToGroup(const Order &order)
{
    const QJsonObject document = textDocument(order.world, writers()[1], order.text());
    return u"sent to %1 users"_s.arg(order.the<GroupTalk>().say(topicGroups().last().id, document));
}

// The text is left empty because the members bring their own "message".
QString pushMedia(const Order &order, const QJsonObject &members)
{
    return pushToAll(order.world, chatMessage(textDocument(order.world, writers().first(), {}, members)));
}

// Without a number from 1 to 100000 there is no answer and nothing is sent. With 2, everybody gets
// 第1条消息 and then 第2条消息.
Console::Answer pushHistory(const Order &order)
{
    constexpr int mostTexts = 100'000;
    const auto count = order.number(0, 1, mostTexts);
    if (!count) return std::nullopt;
    QString outcome;
    for (int number = 1; number <= *count; ++number)
        outcome = pushToAll(order.world, fromFirstWriter(order.world, u"第%1条消息"_s.arg(number)));
    // Only the outcome of the last push is reported.
    return outcome;
}

// Each time the next of the shop's goods: a phone drops a card that it has.
QJsonObject goodsMembers(World &world, DocumentType type)
{
    // The counter is raised after use and wraps by the remainder: with three goods, the counts 0,
    // 1, 2, 3 show goods 0, 1, 2 and 0 again.
    const Goods &goods = Goods::all()[world.the<ShownGoods>().count++ % Goods::all().size()];
    // A trade card packs its fields into the message as name:::price:::writer, in this order; a
    // goods message has a fixed text instead.
    const QStringList card{goods.name, goods.price(), writers().last().name()};
    return {{"type", type},
            {"message", type == GoodsType ? "商品信息" : card.join(":::")},
            {"imageUrl", world.picture(goods.picture, 240, 240)},
            {"url", world.address("wrc", "/Mobile/CommodityDetail?commodityId=" + goods.id)}};
}

// Takes the members by value, for it adds the scene and the source to them. For a card or goods,
// their "message" replaces the order's text.
QString pushFromCustomer(const Order &order, QJsonObject members)
{
    const QString agent = serviceAgentId(order.world);
    members["sceneType"] = serviceScenes().first().id;
    members["Source"] = 1;
    const QJsonObject document = textDocument(order.world, writers().last(), order.text(), members);
    order.world.push.send(chatMessage(document), agent.toUtf8());
    // The message is sent in either case; being registered changes only the wording of the answer.
    const bool isThere = order.world.push.users().contains(agent.toUtf8());
    return (isThere ? "sent to " : "waits for ") + order.the<Accounts>().nameOf(agent);
}

void greetNewcomer(World &world, const QByteArray &userId)
{
    // While the switch is off nobody is marked as greeted, so such a user still gets his greeting
    // when he registers after it is turned on.
    if (!world.the<GreetingSwitch>().isOn || world.store.value("greeted", userId).toBool()) return;
    // Marked before sending: if the store fails, the user gets no greeting, rather than the same
    // one at every registration.
    if (!world.store.put("greeted", userId, true)) return;
    world.push.send(fromSystem(world, "欢迎来到澜湾。新消息和红包都会出现在这里。"), userId);
    world.push.send(fromFirstWriter(world, "你好，我是林晚舟，很高兴在这里遇见你。"), userId);
}

// One handler serves both commands, each with its own copy of the flag.
Console::Function turnGreetings(bool on)
{
    return [on](const Order &order) {
        order.the<GreetingSwitch>().isOn = on;
        return on ? u"new users are greeted"_s : u"nobody is greeted"_s;
    };
}

Reply tellOwner(const Call &call)
{
    const QString agent = serviceAgentId(call.world);
    // Without a known sender there is nobody to write as, and the agent would be writing to
    // himself. Both are answered like a success, with nothing sent.
    if (call.userId.isEmpty() || call.userId == agent) return done();
    const Person visitor = personOf(call.world, call.userId);
    call.world.push.send(
        chatMessage(textDocument(call.world, visitor, call.text("Message"), {{"sceneType", ""}})),
        agent.toUtf8());
    return done();
}

const Registration chatPushes("chat", [](Theme &theme) {
    theme.on("send-to-owner", tellOwner);
    theme.command("push chat TEXT", "a message of a writer", [](const Order &order) {
        return pushToAll(order.world, fromFirstWriter(order.world, order.text()));
    });
    theme.command("push system TEXT", "a message of the system", [](const Order &order) {
        return pushToAll(order.world, fromSystem(order.world, order.text()));
    });
    theme.command("push group TEXT", "a message to the members of the uppermost topic group", pushToGroup);
    theme.command("push customer TEXT", "a customer's question to the service agent",
                  [](const Order &order) { return pushFromCustomer(order, {}); });
    theme.command("push card", "a customer's trade card to the service agent", [](const Order &order) {
        return pushFromCustomer(order, goodsMembers(order.world, TradeCardType));
    });
    theme.command("push goods", "a customer's goods message to the service agent", [](const Order &order) {
        return pushFromCustomer(order, goodsMembers(order.world, GoodsType));
    });
    theme.command("push picture", "a writer's picture", [](const Order &order) {
        // Part of a fresh id varies the scene's name from push to push.
        return pushMedia(order, pictureMembers(order.world, "sea-" + newId().left(4)));
    });
    theme.command("push voice", "a writer's voice",
                  [](const Order &order) { return pushMedia(order, voiceMembers(order.world, "chime")); });
    theme.command("push history NUMBER", "so many numbered texts of a writer", pushHistory);
    theme.command("greetings on", "each user gets two messages at his first registration",
                  turnGreetings(true));
    theme.command("greetings off", "nobody does", turnGreetings(false));
    // Queued, for the answer to the registration goes first.
    PushService *push = &theme.world.push;
    // The push service is also the context of the connection, so the greeting runs in its thread
    // and ends with it. The world is held by reference and has to outlive it.
    QObject::connect(
        push, &PushService::registered, push,
        [&world = theme.world](const QByteArray &userId) { greetNewcomer(world, userId); },
        Qt::QueuedConnection);
});

} // namespace

} // namespace platform
