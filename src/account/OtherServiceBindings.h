#pragma once

#include "OtherServices.h"
#include "ThirdPartyViewController.h"

// Which accounts of other services are bound to the reader's: asks the platform, unbinds, and keeps the
// outcome for each user in the settings.
class OtherServiceBindings : public QObject
{
    Q_OBJECT
public:
    explicit OtherServiceBindings(QObject *screen) : QObject(screen) {}

    static bool isBound(const OtherServices::Service &service);
    void refresh() { extMoth(0, 0); }
    // Unbinds a bound service; tells when something is under way already. False when it is not bound.
    bool unbind(const OtherServices::Service &service);
    // What the platform's page told about a new binding.
    void bound(const ThirdPartyViewController::Result &result);

Q_SIGNALS:
    void changed();
    // The reader is logged in with the very account that was unbound.
    void loginUnbound();

private:
    void extMoth(int service, int tap);
    void keep(const QJsonArray &bindings, const QString &userId);
    void ext_moth(const QJsonObject &binding, int service, int tap);
    void unbound(const LoginLibraryReply &reply, const QString &flag, const QString &account);
    void release(int tap);

    int m_isJBing = 0; // the service that is being unbound
    int m_tap = 0;     // to which tap this belongs
};
