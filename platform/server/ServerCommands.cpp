/*
 * Gives the operator the commands that break, heal, pause and end the platform. Each function
 * reads its arguments from the Order and acts on the platform behind it, and answers nothing when
 * an argument makes no sense. "fail" goes through failureOf(), which turns one word into a
 * Failure.
 */
#include "platform/Platform.h"
#include "platform/server/Theme.h"

#include <QTimer>

#include <climits>

namespace platform {

namespace {

constexpr int longestPause = 24 * 3600;

std::optional<Failure> failureOf(const Order &order, int place)
{
    static const QMap<QString, Failure::Kind> kinds{
        {"none", Failure::NoAnswer},  {"lost", Failure::Lost}, {"silence", Failure::Silence},
        {"refuse", Failure::Refusal}, {"html", Failure::Html}, {"gb18030", Failure::Gb18030}};
    const QString what = order.text(place);
    if (kinds.contains(what)) return Failure{kinds[what]};
    // Text behind the first colon is kept whole, so "message:a:b" says "a:b". It has to be a
    // single word: in "fail QueryParts message:no entry" the word "entry" is taken for TIMES, and
    // the usage comes back.
    if (what.startsWith("message:")) return Failure{Failure::RefusalWithMessage, 200, what.section(':', 1)};
    if (what.startsWith("body:")) return Failure{Failure::Body, 200, what.section(':', 1)};
    if (const auto status = order.number(place, 200, 599)) return Failure{Failure::Status, int(*status)};
    return std::nullopt;
}

Console::Answer letFail(const Order &order)
{
    const QString function = order.text(0);
    const auto failure = failureOf(order, 1);
    // -1 passes on that no count was given. It still fills the optional, so the check below turns
    // away just a TIMES that is no number from 1 up.
    const auto times = order.text(2).isEmpty() ? -1 : order.number(2, 1, INT_MAX);
    if (!failure || !times) return std::nullopt;
    // A name that nobody knows brings up the usage, rather than a failure that would never strike.
    if (function != "*" && !order.platform.services().hasFunction(function) &&
        !PushService::knowsCommand(function))
        return std::nullopt;
    order.platform.fail(function, *failure, int(*times));
    return function + " fails: " + order.text(1);
}

Console::Answer healAll(const Order &order)
{
    order.platform.heal();
    return "all functions work";
}

// This and the next act after their own answer has left.
Console::Answer pauseAll(const Order &order)
{
    const auto seconds = order.number(0, 1, longestPause);
    if (!seconds) return std::nullopt;
    Platform *platform = &order.platform;
    // A timer of 0 fires once control is back in the event loop. The order may be gone by then, so
    // the lambda holds the platform's pointer and a copy of the seconds; with the platform as
    // context, nothing runs after its end.
    QTimer::singleShot(0, platform, [platform, seconds] { platform->pause(int(*seconds)); });
    return u"nothing answers for %1 seconds"_s.arg(*seconds);
}

Console::Answer quitAll(const Order &order)
{
    QTimer::singleShot(0, &order.platform, &Platform::quitWanted);
    return "goodbye";
}

const Registration serverCommands("server", [](Theme &theme) {
    theme.command("fail FUNCTION WHAT [TIMES]",
                  "FUNCTION: one that the platform has, such as QueryParts, or * for all;\n"
                  "a command of the push channel, such as JOIN_SQUARE, is dropped whatever WHAT is\n"
                  "WHAT: a status (500), none, lost (the work is done, the answer dropped),\n"
                  "silence, refuse, message:TEXT, body:TEXT, html, gb18030",
                  letFail);
    theme.command("heal", "all functions work again", healAll);
    // Without FUNCTION the name handed to requests() is "".
    theme.command("requests [FUNCTION]", "how many requests came in", [](const Order &order) {
        return QString::number(order.platform.requests(order.text()).size());
    });
    theme.command("pause SECONDS", "nothing answers for so long", pauseAll);
    theme.command("quit", "ends the platform, and the app that was started with it", quitAll);
});

} // namespace

} // namespace platform
