#pragma once

#include <QDateTime>
#include <QHash>
#include <QStringList>

namespace platform {

class World;

// The codes that people have to read off a picture or a message. Each is good once and for ten minutes.
class Codes
{
public:
    // A fresh code of so many digits under a key: the cookie of a picture, a purpose and a phone number.
    QString give(const QString &key, int digits);
    // A few wrong guesses end the code.
    bool isRight(const QString &key, const QString &typed);
    void useUp(const QString &key) { m_codes.remove(key); }
    // Both in one.
    bool take(const QString &key, const QString &typed);

private:
    struct Code
    {
        QString digits;
        QDateTime until;
        int attempts = 0;
    };

    QHash<QString, Code> m_codes;
};

// No SMS or mail leaves this machine: the operator reads their codes on the console.
class SentCodes
{
public:
    explicit SentCodes(World &world) : m_world(world) {}

    void tell(const QString &line);
    // The last few, newest last.
    QStringList last() const { return m_lines; }

private:
    World &m_world;
    QStringList m_lines;
};

} // namespace platform
