#pragma once

#include <QString>

namespace platform {

// An app of the platform, as people who pay in it are told.
struct App
{
    // The news app for an id that nobody knows.
    static App withId(const QString &id);

    QString name;
    QString ownerId; // who receives what is paid
};

} // namespace platform
