#include "platform/server/Theme.h"

#include <map>

namespace platform {

namespace {

std::multimap<QString, void (*)(Theme &)> &registrations()
{
    static std::multimap<QString, void (*)(Theme &)> all;
    return all;
}

} // namespace

Theme::Theme(const QString &name, World &world, Services &services, Console &console)
    : world(world), m_name(name), m_services(services), m_console(console)
{
    console.addTheme(name);
}

void Theme::on(const QString &route, const Services::Function &function)
{
    m_services.on(unused(route), function);
}

void Theme::onOpen(const QString &route, const Services::Function &function)
{
    m_services.onOpen(unused(route), function);
}

void Theme::command(const QString &usage, const QString &explanation, const Console::Function &function)
{
    m_console.add(m_name, usage, explanation, function);
}

const QString &Theme::unused(const QString &route) const
{
    if (m_services.hasRoute(route)) qFatal("platform: the route %s stands twice", qUtf8Printable(route));
    return route;
}

Registration::Registration(const char *theme, void (*setUp)(Theme &))
{
    registrations().emplace(theme, setUp);
}

void Registration::setUpAll(World &world, Services &services, Console &console)
{
    for (const auto &[name, setUp] : registrations()) {
        Theme theme(name, world, services, console);
        setUp(theme);
    }
}

} // namespace platform
