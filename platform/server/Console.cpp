#include "platform/server/Console.h"

#include "platform/Platform.h"
#include "platform/push/PushMessages.h"
#include "platform/server/Services.h"

namespace platform {

namespace {

const char help[] = R"(help                          this list
codes                         the picture, SMS and mail codes that went out last
fail FUNCTION WHAT [TIMES]    WHAT: a status (500), none, silence, refuse, message:TEXT, body:TEXT, html, gb18030
                              FUNCTION: a name such as QueryParts, or * for all
heal                          all functions work again
expire                        every session so far is answered with 401
requests [FUNCTION]           how many requests came in
version NUMBER                offers the app this version
theme NUMBER                  the colour of the app from its next start on: 1 red, 2 green, 3 blue, 4 grey
publish TITLE                 a new item on top of the first column
withdraw TITLE                takes the news of this title back
push KIND ...                 a push message to every phone (push alone names the kinds)
phones                        the users who are registered for pushes, and messages not acknowledged yet
pause SECONDS                 nothing answers for so long
change TITLE                  marks the news that begin so as changed now
)";

Failure failureOf(const QString &what)
{
    if (what.startsWith("message:") || what.startsWith("body:"))
        return {what.startsWith('b') ? Failure::Body : Failure::RefusalWithMessage, 200,
                what.section(':', 1)};
    static const QMap<QString, Failure::Kind> kinds{{"none", Failure::NoAnswer},
                                                    {"silence", Failure::Silence},
                                                    {"refuse", Failure::Refusal},
                                                    {"html", Failure::Html},
                                                    {"gb18030", Failure::Gb18030}};
    return {kinds.value(what, Failure::Status), what.toInt() >= 100 ? what.toInt() : 500};
}

QString failing(Platform &platform, const QStringList &words)
{
    if (words.size() < 2) return "fail FUNCTION WHAT [TIMES]";
    const QString what = words.value(2, "500");
    const int times = words.value(3, "-1").toInt();
    platform.fail(words[1], failureOf(what), times ? times : -1);
    return words[1] + " fails: " + what;
}

QString phones(const PushService &push)
{
    return u"%1\n%2 messages wait"_s.arg(QString::fromUtf8(push.users().join('\n'))).arg(push.waiting());
}

QString pausing(Platform &platform, int seconds)
{
    if (seconds <= 0) return "pause SECONDS";
    QTimer::singleShot(0, &platform, [&platform, seconds] { platform.pause(seconds); }); // after this answer
    return u"nothing answers for %1 seconds"_s.arg(seconds);
}

} // namespace

QString consoleAnswer(Platform &platform, World &world, const QString &line)
{
    const QStringList words = line.split(' ', Qt::SkipEmptyParts);
    const QString command = words.value(0),
                  rest = line.section(' ', 1, -1, QString::SectionSkipEmpty).trimmed();
    if (command == "codes") return world.notices.mid(qMax(0, int(world.notices.size()) - 10)).join('\n');
    if (command == "fail") return failing(platform, words);
    if (command == "heal") return platform.heal(), "all functions work";
    if (command == "expire") return platform.expireSessions(), "all sessions have expired";
    if (command == "requests") return QString::number(platform.requests(rest).size());
    if (command == "version")
        return world.store.put("app", "version", rest), "version " + rest + " is on offer";
    if (command == "theme")
        return world.store.put("app", "theme", rest.toInt()), "theme " + rest + " is sent";
    if (command == "publish")
        return world.content.publish(rest) ? "published: " + rest : "there is such a title already";
    if (command == "withdraw")
        return world.content.withdraw(rest) ? "withdrawn: " + rest : "there is no such title";
    if (command == "change") return u"%1 news changed"_s.arg(world.content.touch(rest));
    if (command == "push") return pushAnswer(platform.push(), world, rest);
    if (command == "phones") return phones(platform.push());
    if (command == "pause") return pausing(platform, rest.toInt());
    return command.isEmpty() || command == "help" ? QString::fromUtf8(help)
                                                  : "unknown: " + command + " (help names all commands)";
}

} // namespace platform
