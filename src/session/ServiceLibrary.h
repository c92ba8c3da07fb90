#pragma once

#include <QJsonObject>
#include <QLatin1StringView>
#include <QVariantMap>
#include <functional>
#include <kit/network/HttpClient.h>
#include <optional>

// The addresses of one feature library: a property list in its bundle, from keys to service paths.
struct ServiceLibrary
{
    // Empty when the list is missing.
    QVariantMap getConfigInfo() const;
    // The value as it stands in the list; a null text when there is none.
    QString getURLString(const QString &key) const;
    // The whole address, with the platform's environment before its host. Empty when the key has no value.
    QString getURLAddressByKey(const QString &key) const;

    QLatin1StringView list;
    // Its values begin with "http://" themselves, and any other value is none. Otherwise they begin with the
    // host.
    bool hasWholeAddresses = false;
};

// The session's credential travels to every host that these lists name: a cashier never stands in one.
namespace ServiceLibraries {

inline constexpr ServiceLibrary login{"LoginAndRegisterResources.bundle/config-zvqtn.plist"_L1};
inline constexpr ServiceLibrary advertising{"ZVAdvertisementResources.bundle/ZVADVConfig.plist"_L1, true};
inline constexpr ServiceLibrary coins{"GoldModuleSources.bundle/gmconfig.plist"_L1};
inline constexpr ServiceLibrary payment{"GoldPayResourse.bundle/gpconfig.plist"_L1};
inline constexpr ServiceLibrary interests{"ZVInterestsResources.bundle/ZVIHConfig.plist"_L1};
inline constexpr ServiceLibrary feedback{"ZVFeedbackResources.bundle/ZVFBConfig.plist"_L1};
inline constexpr ServiceLibrary publisher{"ZVPublisherInfoResources.bundle/ZVPIConfig.plist"_L1};
inline constexpr ServiceLibrary all[]{login, advertising, coins, payment, interests, feedback, publisher};

} // namespace ServiceLibraries

// What a library's service answered.
struct LibraryReply
{
    bool arrived() const { return !bytes.isEmpty(); }
    // The session has expired, and could not be renewed for this call: nothing was done.
    bool isExpired() const { return status == 401; }
    QString text() const { return QString::fromUtf8(bytes); }
    // An object or a list; undefined for anything else.
    QJsonValue json() const;
    QJsonObject object() const { return json().toObject(); }
    // The whole number under this name. A reply without one has none, so it never passes for a success.
    std::optional<qint64> code(QStringView name = u"Code") const;
    bool hasCodeZero() const { return code() == 0; }
    QString message() const;

    int status = 0;   // 0: nobody answered
    QByteArray bytes; // empty also when the status was not accepted
};

using LibraryAnswer = std::function<void(const LibraryReply &)>;

// A POST of a JSON text to one of a library's services.
struct LibraryCall
{
    enum class Accepts { AnyStatus, Only200 };

    // Answers once and later, unless the receiver is gone by then. Without an address nothing is sent, and
    // the answer is that of a call that failed.
    void send(QObject *receiver, LibraryAnswer answer) const;

    QString address;
    QString body;
    int timeout = 10'000; // milliseconds
    Accepts accepts = Accepts::Only200;
    bool withCredential = true;
    HttpHeaders headers = {}; // beside the content type and the credential
    bool once = false;        // for money: never sent again by itself
};
