#pragma once

#include <QObject>
#include <QQmlEngine>
#include <kit/Clock.h>

class ViewController;
struct LoginLibraryReply;

// The button that asks for a code by message. Afterwards it counts the seconds down until it can be used
// again, also while its screen is away.
class CodeButton : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to a screen")
    Q_PROPERTY(QString text READ text NOTIFY changed)
    Q_PROPERTY(bool enabled READ isEnabled NOTIFY changed)
public:
    // The counting text has "%1" in the place of the seconds.
    CodeButton(const QString &countingText, ViewController *screen);

    QString text() const;
    bool isEnabled() const { return m_enabled; }
    // Cannot be used until it is released or has counted down.
    void block();
    void release();
    void countDown(int seconds);
    // Tells the reader what became of the request, unless he has left the form, and can be used again at once
    // when no code was sent.
    bool answered(const LoginLibraryReply &reply);

Q_SIGNALS:
    void changed();

private:
    void updateAuthCodeBtnTitle();

    ViewController *m_screen;
    QString m_countingText;
    ClockTimer m_timer;
    int m_timerNum = 0;
    bool m_enabled = true;
};
