#pragma once

#include "platform/server/Console.h"
#include "platform/server/Resources.h"
#include "platform/server/Services.h"
#include "platform/server/Values.h"

namespace platform {

// Where a theme puts what it brings to a new platform. A route or a command that stands twice ends the
// program.
class Theme
{
public:
    Theme(const QString &name, World &world, Services &services, Console &console);

    World &world;

    void on(const QString &route, const Services::Function &function);
    void onOpen(const QString &route, const Services::Function &function);
    void command(const QString &usage, const QString &explanation, const Console::Function &function);

private:
    const QString &unused(const QString &route) const;

    QString m_name;
    Services &m_services;
    Console &m_console;
};

// A constant of this class, in any source file, is all that it takes to become part of the platform:
//
//     const Registration helloServices("hello", [](Theme &theme) { theme.on("QueryHello", hello); });
class Registration
{
public:
    Registration(const char *theme, void (*setUp)(Theme &));

    static void setUpAll(World &world, Services &services, Console &console);
};

} // namespace platform
