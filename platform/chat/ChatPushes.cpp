#include "platform/chat/ChatDocuments.h"
#include "platform/chat/Directory.h"
#include "platform/push/PushMessages.h"
#include "platform/push/PushService.h"

namespace platform {

namespace {

struct GreetingSwitch
{
    bool isOn = false;
};

Packet fromFirstWriter(const World &world, const QString &text)
{
    return chatMessage(textDocument(world, writers().first(), text));
}

Packet fromSystem(const World &world, const QString &text)
{
    return chatMessage(textDocument(world, {publisherId()}, text, {{"sceneType", "system_msg"}}));
}

QString pushToGroup(const Order &order)
{
    const TopicGroup &group = topicGroups().first();
    const QJsonObject document =
        textDocument(order.world, writers()[1], order.text(), {{"squareName", group.name}});
    return u"sent to %1 users"_s.arg(order.world.push.sendToGroup(group.id.toUtf8(), groupMessage(document)));
}

QString pushFromCustomer(const Order &order)
{
    const QString agent = serviceAgentId(order.world);
    const QJsonObject document = textDocument(order.world, writers().last(), order.text(),
                                              {{"sceneType", serviceScenes().first().id}, {"Source", 1}});
    order.world.push.send(chatMessage(document), agent.toUtf8());
    const bool isThere = order.world.push.users().contains(agent.toUtf8());
    return (isThere ? "sent to " : "waits for ") + order.the<Accounts>().nameOf(agent);
}

void greetNewcomer(World &world, const QByteArray &userId)
{
    if (!world.the<GreetingSwitch>().isOn || world.store.value("greeted", userId).toBool()) return;
    if (!world.store.put("greeted", userId, true)) return;
    world.push.send(fromSystem(world, "欢迎来到澜湾。新消息和红包都会出现在这里。"), userId);
    world.push.send(fromFirstWriter(world, "你好，我是林晚舟，很高兴在这里遇见你。"), userId);
}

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
    theme.command("push group TEXT", "a message to the members of the first topic group", pushToGroup);
    theme.command("push customer TEXT", "a customer's question to the service agent", pushFromCustomer);
    theme.command("greetings on", "each user gets two messages at his first registration",
                  turnGreetings(true));
    theme.command("greetings off", "nobody does", turnGreetings(false));
    // Queued, for the answer to the registration goes first.
    PushService *push = &theme.world.push;
    QObject::connect(
        push, &PushService::registered, push,
        [&world = theme.world](const QByteArray &userId) { greetNewcomer(world, userId); },
        Qt::QueuedConnection);
});

} // namespace

} // namespace platform
