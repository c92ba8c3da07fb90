// The writers answer what is written to them, and never talk unasked.
#include "platform/chat/ChatDocuments.h"
#include "platform/chat/Directory.h"
#include "platform/chat/GroupTalk.h"
#include "platform/push/PushService.h"

#include <QRandomGenerator>
#include <QTimer>

#include <algorithm>

namespace platform {

namespace {

// Looked up at the moment an answer is scheduled; answers that already wait keep their delay, even
// after a change to Never.
enum class Pace { Slow, Quick, Never };

// Its end takes the answers along that are still to come.
struct Answering : QObject
{
    // Holds until one of the console commands below changes it.
    Pace pace = Pace::Quick;
    // Writers' ids and groups' ids share this map. The counts live in memory and start from 0 with
    // a new object.
    QHash<QString, int> turns; // of each writer, and of each group
};

void afterThinking(World &world, const std::function<void()> &answer)
{
    constexpr int shortest = 1'000, longest = 3'000;
    const Answering &answering = world.the<Answering>();
    if (answering.pace == Pace::Never) return;
    // Slow gives 1000 to 2999 milliseconds, as the upper bound is exclusive. Even a delay of 0
    // goes through the event loop, so the answer runs after the handlers of the question's signal,
    // among them the one that keeps the question in the group's history.
    const int delay =
        answering.pace == Pace::Slow ? QRandomGenerator::global()->bounded(shortest, longest) : 0;
    QTimer::singleShot(delay, &answering, answer);
}

bool isWriter(const QString &userId) { return std::ranges::count(writers(), userId, &Person::id) > 0; }

// For the word that stands first in the question; without any, the writer's next line.
QString lineOf(World &world, const Person &writer, const QString &question)
{
    // Both the words and the lines are looked up by the writer's name, so the content has to use
    // exactly that name.
    const QJsonValue answers = contentFile("chat/answers")[writer.name()];
    QStringList words = answers["words"].toObject().keys();
    words.removeIf([&](const QString &word) { return !question.contains(word); });
    // For "my dog and cat" with the words "cat" and "dog", "dog" wins, as it stands at 3 and "cat"
    // at 11. Words are found inside longer ones too, and upper and lower case differ. If two begin
    // at the same place, such as "rain" and "rainbow", the shorter wins, because the keys come
    // sorted.
    const auto first =
        std::ranges::min_element(words, {}, [&](const QString &word) { return question.indexOf(word); });
    if (first != words.end()) return withPortalPages(world, answers["words"][*first].toString());
    const QJsonArray lines = answers["lines"].toArray();
    // With three lines a writer goes through 0, 1, 2 and then 0 again. The count moves only when
    // no word matched, and is shared by all the writer's talks. The content must give the writer
    // at least one line, as the number of lines is the divisor.
    return lines[world.the<Answering>().turns[writer.id]++ % lines.size()].toString();
}

QJsonObject answerOfSameKind(World &world, const Person &writer, const QJsonObject &question)
{
    const int type = question["type"].toInt();
    if (type == VoiceType) return voiceMembers(world, "chime");
    // The first four characters of the message id choose the view, so the same message leads to
    // the same name.
    if (type == PictureType) return pictureMembers(world, "view-" + question["msgId"].toString().left(4));
    return {{"message", lineOf(world, writer, question["message"].toString())}};
}

// In the question's scene and as the app that was addressed: else the phone files it elsewhere.
Packet answerTo(World &world, const Packet &message, const QJsonObject &question)
{
    const Person writer = personOf(world, message["touid"]);
    // Decides three things below: whether "Source" is a text or a number, whether the question's
    // "Id" is handed back, and which command the answer carries.
    const bool isAdvertisement = message["cmd"] == "Business_Send_Msg";
    QJsonObject members = answerOfSameKind(world, writer, question);
    members["sceneType"] = question["sceneType"].toString();
    members["Source"] = isAdvertisement ? QJsonValue("0") : QJsonValue(0);
    if (isAdvertisement) members["Id"] = question["Id"];

    Packet answer = chatMessage(textDocument(world, writer, {}, members));
    // Replaces the command in the finished packet, so it has to come after chatMessage.
    if (isAdvertisement) answer["cmd"] = "Business_Push_Msg";
    if (!message["appid"].isEmpty()) answer["fromAppid"] = message["appid"];
    return answer;
}

// A trade card is followed by a text, which is the question.
void answerPerson(World &world, const Packet &message)
{
    const QJsonObject question = documentIn(message);
    if (question.isEmpty() || question["type"].toInt() == TradeCardType) return;
    // Message and question are copied, since the timer may fire long after this call has returned;
    // world is held by reference. The answer is worked out only then, so a writer's turn is not
    // used up when the pace is Never.
    afterThinking(world, [&world, message, question] {
        world.push.send(answerTo(world, message, question), message["fromuid"]);
    });
}

QString mentionedWriter(const QJsonObject &question)
{
    // The first mention that names a writer counts; mentions of other people are passed over. A
    // document without mentions gives an empty loop.
    for (const QJsonValue mention : question["content"]["mentions"].toArray())
        if (isWriter(mention["userId"].toString())) return mention["userId"].toString();
    return {};
}

bool isAloneInGroup(const PushService &push, const Packet &message)
{
    // Looks at the users known to the push service at this moment: the group counts as empty if
    // none of them, apart from the speaker, is a member.
    const QSet<QByteArray> members = push.members(message["squareid"]);
    return std::ranges::none_of(push.users(), [&](const QByteArray &user) {
        return user != message["userid"] && members.contains(user);
    });
}

void answerGroup(World &world, const Packet &message)
{
    const QJsonObject question = documentIn(message);
    const QString groupId = message["squareid"], host = mentionedWriter(question);
    // A mentioned writer answers in any company; without a mention somebody answers only when the
    // speaker has no other listener. Anything but a text gets no answer in a group.
    if (question["type"].toInt() != TextType || (host.isEmpty() && !isAloneInGroup(world.push, message)))
        return;
    // Without a mention the writers take turns, counted for each group: with three of them 0, 1, 2
    // and then 0 again. Turn and line are settled here, before the pace is looked at, so they move
    // on even when the writers are silent.
    const Person writer = host.isEmpty()
                              ? writers()[world.the<Answering>().turns[groupId]++ % writers().size()]
                              : personOf(world, host);
    const QString line = lineOf(world, writer, question["message"].toString());
    // Only someone who mentioned a writer is mentioned in return; otherwise the empty object adds
    // nothing to the document.
    const QJsonObject mention =
        host.isEmpty() ? QJsonObject()
                       : mentionMembers(message["userid"], question["userName"].toString(), line);
    afterThinking(world, [&world, groupId, writer, line, mention] {
        world.the<GroupTalk>().say(groupId, textDocument(world, writer, line, mention));
    });
}

Console::Function setPace(Pace pace, const QString &outcome)
{
    // The pace is set when the command is given, not when it is registered; the returned text is
    // the command's outcome.
    return [pace, outcome](const Order &order) {
        order.the<Answering>().pace = pace;
        return outcome;
    };
}

const Registration writersAnswers("chat", [](Theme &theme) {
    theme.command("answers slow", "the writers answer after one to three seconds",
                  setPace(Pace::Slow, "the writers take their time"));
    theme.command("answers quick", "at once", setPace(Pace::Quick, "the writers answer at once"));
    theme.command("answers off", "never", setPace(Pace::Never, "the writers are silent"));
    PushService *push = &theme.world.push;
    push->isPlayedHere = isWriter;
    // What is written to one person and what is said in a group arrive by separate signals, but
    // both ways end in afterThinking and so obey the same pace.
    QObject::connect(push, &PushService::writtenTo, push,
                     [&world = theme.world](const Packet &message) { answerPerson(world, message); });
    QObject::connect(push, &PushService::saidInGroup, push,
                     [&world = theme.world](const Packet &message) { answerGroup(world, message); });
});

} // namespace

} // namespace platform
