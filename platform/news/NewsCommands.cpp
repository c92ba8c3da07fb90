/*
 * Lets the console add, take back and mark news while the platform runs. Each command hands its
 * text to the one Content and turns the outcome into a line of answer.
 */
#include "platform/news/Content.h"
#include "platform/server/Theme.h"

namespace platform {

namespace {

QString publishTitle(const Order &order)
{
    return order.the<Content>().publish(order.text()) ? "published: " + order.text()
                                                      : u"there is such a title already"_s;
}

QString withdrawTitle(const Order &order)
{
    return order.the<Content>().withdraw(order.text()) ? "withdrawn: " + order.text()
                                                       : u"there is no such title"_s;
}

QString changeTitle(const Order &order)
{
    // Zero when nothing begins with the text, or when the text is empty.
    return u"%1 news changed"_s.arg(order.the<Content>().touch(order.text()));
}

const Registration newsCommands("news", [](Theme &theme) {
    theme.world.the<Content>(); // the news are dated from the platform's start
    theme.command("publish TITLE", "a new item on top of the first column", publishTitle);
    theme.command("withdraw TITLE", "takes the news of this title back", withdrawTitle);
    theme.command("change TITLE", "marks the news that begin so as changed now", changeTitle);
});

} // namespace

} // namespace platform
