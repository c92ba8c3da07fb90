#pragma once

#include <QObject>
#include <QVariant>
#include <optional>

// What the personal page keeps between visits: its lists as files, its counts as user defaults. It serves one
// user: nobody else's is ever read, and nothing is written once that user has left.
class PersonalCache : public QObject
{
    Q_OBJECT
public:
    // For the present user.
    PersonalCache();

    // A missing or damaged file gives an invalid value.
    QVariant read(const QString &file) const;
    void write(const QString &file, const QVariant &value) const;
    std::optional<int> count(const QString &key) const;
    void keepCount(const QString &key, const QVariant &count) const;

Q_SIGNALS:
    // A logout, or somebody else's login. It serves the new user from now on.
    void userChanged();

private:
    bool claim() const;

    QString m_user;
};
