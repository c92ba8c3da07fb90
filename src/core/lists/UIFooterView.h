#pragma once

#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <functional>

// The button below a list's last row: it asks the owner for the next page and says when there is none. Only
// its owner moves it from one state to the next.
class UIFooterView : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(bool loading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool finished READ isFinished NOTIFY changed)
public:
    explicit UIFooterView(std::function<void()> pressed, QObject *parent = nullptr)
        : QObject(parent), m_pressed(std::move(pressed))
    {
    }

    void startLoading() { enter(State::Loading); }
    void stopLoading() { enter(State::Idle); }
    void finishedLoadig() { enter(State::Finished); }

    QString title() const;
    bool isLoading() const { return m_state == State::Loading; }
    bool isFinished() const { return m_state == State::Finished; }
    // Does nothing when everything is there.
    Q_INVOKABLE void press();

Q_SIGNALS:
    void changed();

private:
    enum class State { Idle, Loading, Finished };
    void enter(State state);

    std::function<void()> m_pressed;
    State m_state = State::Idle;
};
