#pragma once

#include "Phone.h"

#include <QTemporaryDir>
#include <app/AppDelegate.h>
#include <memory>
#include <platform/Platform.h>

// The whole app on a new phone beside a platform of its own, for tests that tell what a person does.
class Story
{
    QTemporaryDir m_home;
    QTemporaryDir m_platformData; // before the platform, which lives in it

public:
    Story();
    ~Story();

    // Starts the app anew: what it has stored is still there.
    void start(const QVariantMap &remoteNotification = {});
    void stop();

    platform::Platform platform;
    AppDelegate *app() const { return m_app.get(); }
    Phone *operator->() const { return m_phone.get(); }

private:
    std::unique_ptr<AppDelegate> m_app;
    std::unique_ptr<Phone> m_phone;
};
