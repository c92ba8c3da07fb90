#pragma once

#include <QObject>

// Whether one article or photo set is among the reader's favourites.
class Favorite : public QObject
{
    Q_OBJECT
public:
    enum class Memory { Kept, None }; // whether the phone remembers it for this reader

    Favorite(const QString &newsId, Memory memory, QObject *parent = nullptr);

    bool isSet() const { return m_set; }
    // Asks the platform; what it does not answer clearly changes nothing.
    void fqQueryFavorite();
    // Adds or removes it, and tells how that went. One request at a time: a second tap meanwhile is lost.
    void toggle();

Q_SIGNALS:
    void changed();
    // The query has ended, with an answer or without.
    void queried();

private:
    void recall();
    void show(bool set);

    QString m_newsId;
    Memory m_memory;
    bool m_set = false;
    bool m_busy = false;
};
