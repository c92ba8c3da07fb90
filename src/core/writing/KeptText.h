#pragma once

#include <QStringList>

// A hold on words that somebody wrote and that have not arrived. They lie on the disk under a key of the
// owner's choice, also beyond the end of the app, until they are dropped. While they are held (they stand in
// a field, or are on their way) nobody else gets them; when the hold ends they wait for the next.
class KeptText
{
public:
    KeptText();
    ~KeptText();
    Q_DISABLE_COPY_MOVE(KeptText)

    // The key under which the words of the session's user on something are kept. Nobody else gets them; what
    // was left there before the login is this user's from now on.
    static QString claim(const QString &key);

    // Holds what waits under this key, and gives it; a second text stands below the first. What was held
    // before waits again.
    QString take(const QString &key);
    // Writes the text down in place of what was held, and holds it. A blank one is not worth keeping. A very
    // long text, of which a field shows the beginning, stays whole while that is unchanged.
    void keep(const QString &key, const QString &text);
    // What is held has arrived, or the writer has thrown it away.
    void drop();
    void release() { m_texts.clear(); }

private:
    static bool isHeld(const QString &key, const QString &text);
    static void forget(const QString &key, const QStringList &texts);

    QString m_key;
    QStringList m_texts;
};
