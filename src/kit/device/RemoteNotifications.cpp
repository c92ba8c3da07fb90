/*
 * Answers for a push service inside the process: a registration gets a stored token, and a payload
 * goes out as the `received` signal. One shared object does both, and its availability flag
 * chooses the registration signal. payloadIn() makes of a JSON file the kind of object that
 * deliver() takes.
 */
#include "RemoteNotifications.h"

#include "AppState.h"

#include <QJsonDocument>
#include <QRandomGenerator>
#include <kit/Log.h>
#include <kit/storage/Files.h>
#include <kit/storage/UserDefaults.h>

namespace {

QByteArray token()
{
    const QString key = u"ZVDeviceTokenBytes"_s;
    UserDefaults &defaults = UserDefaults::standard();
    if (!defaults.has(key)) {
        // Eight words of 32 bits make a token of 32 bytes, drawn once and from then on read back
        // from the defaults.
        quint32 words[8];
        QRandomGenerator::system()->fillRange(words);
        defaults.set(key, QByteArray(reinterpret_cast<const char *>(words), sizeof words));
    }
    return defaults.value(key).toByteArray();
}

} // namespace

RemoteNotifications &RemoteNotifications::instance()
{
    static RemoteNotifications notifications;
    return notifications;
}

void RemoteNotifications::registerDevice()
{
    const auto answer = [this] {
        if (m_available)
            Q_EMIT registered(token());
        else
            Q_EMIT registrationFailed();
    };
    // Queued, so a caller may still connect to the signals after this call; the flag is read when
    // the answer goes out.
    QMetaObject::invokeMethod(this, answer, Qt::QueuedConnection);
}

QJsonObject RemoteNotifications::payloadIn(const QString &file)
{
    if (file.isEmpty()) return {};
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(Files::read(file), &error);
    if (!document.isObject())
        qCWarning(moduleLog, "%s holds no notification: %s", qPrintable(file),
                  qPrintable(error.errorString()));
    return document.object();
}

void RemoteNotifications::deliver(const QJsonObject &payload, bool tapped)
{
    const auto tell = [&] { Q_EMIT received(payload); };
    if (tapped)
        AppState::open(tell);
    else
        tell();
}
