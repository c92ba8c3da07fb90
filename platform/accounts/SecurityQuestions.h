#pragma once

#include <QStringList>

namespace platform {

class World;

// The questions by which people prove who they are when they have forgotten their trade password. Their
// answers are kept like passwords.
class SecurityQuestions
{
public:
    // The ready accounts' questions stand in the content file.
    explicit SecurityQuestions(World &world);

    // None when they were never answered.
    QStringList of(const QString &userId) const;
    void set(const QString &userId, const QStringList &questions, const QStringList &answers);
    // Letter case and blanks around an answer do not count.
    bool areAnswered(const QString &userId, const QStringList &answers) const;

private:
    World &m_world;
};

} // namespace platform
