#pragma once

#include <QObject>
#include <QPointer>
#include <QQmlEngine>

class ViewController;

// The tick below a registration form: without it the register button cannot be used.
class UsageAgreement : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to a screen")
    Q_PROPERTY(bool accepted READ isAccepted NOTIFY changed)
    Q_PROPERTY(bool registerEnabled READ isRegisterEnabled NOTIFY changed)
public:
    explicit UsageAgreement(ViewController *screen);

    bool isAccepted() const { return m_accepted; }
    bool isRegisterEnabled() const { return m_registerEnabled; }
    void accept();
    void enableRegister(bool enabled);
    Q_INVOKABLE void toggle();
    // Shows the text over everything.
    Q_INVOKABLE void read();

Q_SIGNALS:
    void changed();

private:
    bool m_accepted = true;
    bool m_registerEnabled = true;
};
