#pragma once

#include <QImage>
#include <QPointer>
#include <QQueue>
#include <core/records/people/UserMessage.h>
#include <functional>

struct BSAPIResponse;

// One change of a user's profile.
struct ProfileEdit
{
    enum Field { Nickname, Signature, Sex, Photo };

    Field field;
    QString userId;
    QString text = {};    // the nickname or the signature
    int sexNum = 0;       // 1 woman, 2 man
    QImage photo = {};    // of any size
    QString sexText = {}; // announced in place of the stored sex
};

// Sends changes of the profile, one after the other, so that each carries what the former ones have stored.
// What the service has taken is stored, told and announced, also when its screen is gone; nothing is, once
// its user has left.
class ProfileSaves : public QObject
{
    Q_OBJECT
public:
    using Done = std::function<void(bool saved)>;

    static ProfileSaves &instance();

    // Whether a save can begin; tells the reader when it cannot.
    static bool hasNetwork();
    // `done` comes before the announcement, unless the context is gone.
    void save(const ProfileEdit &edit, QObject *context = nullptr, const Done &done = {});
    bool isBusy() const { return !m_saves.isEmpty(); }
    // Counts what has been stored. A profile that was asked for before the latest may be older.
    int stored() const { return m_stored; }

private:
    struct Save
    {
        ProfileEdit edit;
        QPointer<QObject> context;
        Done done;
    };

    using QObject::QObject;
    bool isForCurrentUser() const;
    void sendNext();
    void sendRecord(const ProfileEdit &edit);
    void sendPhoto(const QString &base64);
    void answered(const BSAPIResponse &response);
    void finish(bool saved);

    QQueue<Save> m_saves; // the first is under way
    int m_stored = 0;
};
