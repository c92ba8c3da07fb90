#pragma once

#include <QByteArray>
#include <functional>

// The system's key store, which keeps the app's one key. It may ask its user for a password first: then it
// answers late, or never. Tests put another in its place.
struct KeyStore
{
    // No key and `hasNone`: there is none yet. No key alone: the store does not give it.
    using Answer = std::function<void(const QByteArray &key, bool hasNone)>;

    std::function<void(Answer)> read;
    // Missing for a phone that may put no key there: it only asks for the one that has sealed its texts.
    std::function<void(const QByteArray &key, std::function<void(bool isKept)>)> write;

    static KeyStore ofSystem();
};
