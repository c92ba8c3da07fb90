/*
 * Gives the operator's console two commands: "codes" lists the codes that SentCodes remembers, one
 * to a line, and "expire" makes Accounts end the sessions. Both reach their state through the
 * order, so they keep none of their own.
 */
#include "platform/accounts/Accounts.h"
#include "platform/accounts/Codes.h"
#include "platform/server/Theme.h"

namespace platform {

namespace {

Console::Answer lastCodes(const Order &order)
{
    const QStringList sent = order.the<SentCodes>().last();
    return sent.isEmpty() ? "no code has gone out" : sent.join('\n');
}

Console::Answer expireAll(const Order &order)
{
    order.the<Accounts>().expireSessions();
    return "all sessions have expired";
}

const Registration accountCommands("accounts", [](Theme &theme) {
    theme.world.the<Accounts>(); // the ready accounts are there from the start
    theme.command("codes", "the picture, SMS and mail codes that went out last", lastCodes);
    theme.command("expire", "every session so far is answered with 401", expireAll);
});

} // namespace

} // namespace platform
