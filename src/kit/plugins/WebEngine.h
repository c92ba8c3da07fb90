#pragma once

#include "Plugin.h"

class QNetworkCookie;
class QUrl;

// What C++ asks of the web engine itself; done in webengine/. The rest of the app asks WebProfile.
class WebEngine
{
public:
    // The first call starts the engine, with its profile below the home folder.
    static WebEngine &instance()
    {
        static auto *engine = static_cast<WebEngine *>(Plugin::make(u"webengine"_s));
        return *engine;
    }
    static void preload() { Plugin::preload(u"webengine"_s); }

    virtual void setCookie(const QNetworkCookie &cookie, const QUrl &origin) = 0;
    virtual void deleteCookie(const QNetworkCookie &cookie, const QUrl &origin) = 0;
    virtual void switchCacheOff() = 0;

protected:
    ~WebEngine() = default;
};
