#pragma once

#include <QJsonObject>
#include <QObject>
#include <functional>
#include <memory>

// What the coin services tell about the session's present user: the summary, and the coins that a guest has
// earned. An answer without figures changes none, nor does one that was overtaken. Nothing of a former user
// stays, neither figures nor answers that are still under way.
class UserCoins : public QObject
{
    Q_OBJECT
public:
    UserCoins();

    // The whole replies; empty before the first.
    const QJsonObject &summary() const { return m_summary.reply; }
    const QJsonObject &guestCoins() const { return m_guestCoins.reply; }

    // `done` learns whether there is a session to ask with.
    void askForSummary(std::function<void(bool hasCredential)> done);
    void askForGuestCoins(std::function<void()> done);

    // The receiver of whatever is asked for the present user: it goes when another one comes.
    QObject *receiver() const { return m_receiver.get(); }

Q_SIGNALS:
    void userChanged();
    // Whatever was asked for is to be asked anew: for another user, or after another login of the same.
    void begun();

private:
    struct Figures
    {
        QJsonObject reply;
        int asked = 0, answered = 0; // how often they were asked for; the latest of these with figures
    };

    void ask(const QString &key, Figures &figures, std::function<void()> done);

    Figures m_summary, m_guestCoins;
    std::unique_ptr<QObject> m_receiver = std::make_unique<QObject>();
};
