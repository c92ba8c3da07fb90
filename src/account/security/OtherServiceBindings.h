#pragma once

#include <account/login/OtherServices.h>
#include <account/login/ThirdPartyViewController.h>
#include <session/LoginLibraryCall.h>

// Which accounts of other services are bound to the reader's: asks the platform, unbinds, and keeps the
// outcome for each user in the settings.
class OtherServiceBindings : public QObject
{
    Q_OBJECT
public:
    static bool isBound(const OtherService &service);
    // Asks the platform what is bound.
    void refresh();
    // The service whose unbinding is under way, for a few seconds at most; 0 when there is none.
    int isJBing() const { return m_isJBing; }
    // Does nothing while this very service is being unbound.
    void unbind(const OtherService &service);
    // What the portal's page told about a new binding.
    void loginWithName(const ThirdPartyViewController::Result &result);

Q_SIGNALS:
    void changed();
    // The reader is logged in with the very account that was unbound.
    void loginUnbound();

private:
    // Whatever comes late keeps the tap that it belongs to.
    struct Unbinding
    {
        OtherService service;
        QString userId;
        int tap;
    };
    // The query for the bindings.
    void extMoth(std::function<void(const QJsonArray &)> answered, std::function<void()> failed);
    void keep(const QJsonArray &bindings, const QString &userId);
    void unbindAmong(const QJsonArray &bindings, const Unbinding &unbinding);
    // The request that ends one binding.
    void ext_moth(const QJsonValue &binding, const Unbinding &unbinding);
    void unbound(const LoginLibraryReply &reply, const QString &account, const Unbinding &unbinding);
    void release(int tap);

    int m_isJBing = 0;
    int m_tap = 0; // the one that began the latest unbinding
};
