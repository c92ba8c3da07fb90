#pragma once

#include <QObject>
#include <functional>

// The session's user at the moment when this was made. What belongs to one user keeps it as a member.
class PresentUser : public QObject
{
public:
    // `left` runs once, when another user has taken the place.
    explicit PresentUser(std::function<void()> left = {});

    // For what stays: `changed` runs after each login and logout that has brought another reader, as long as
    // `context` lives. A guest who registers is one, although he can keep his id.
    static void follow(QObject *context, std::function<void()> changed);
    // The same, and also after another login of the same account: what was refused before may succeed now.
    static void followLogins(QObject *context, std::function<void(bool isAnother)> loggedIn);

    const QString &id() const { return m_id; }
    bool isStillThere() const;

private:
    QString m_id;
    std::function<void()> m_left;
};
