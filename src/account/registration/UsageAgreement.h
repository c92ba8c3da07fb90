#pragma once

#include <QObject>
#include <QQmlEngine>

class AccountScreen;

// The tick below a registration form: without it the register button cannot be used.
class UsageAgreement : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to a screen")
    Q_PROPERTY(bool isReadProtocol READ isReadProtocol NOTIFY changed)
    Q_PROPERTY(bool registerEnabled READ isRegisterEnabled NOTIFY changed)
public:
    // Not accepted at first.
    explicit UsageAgreement(AccountScreen *screen);

    bool isReadProtocol() const { return m_isReadProtocol; }
    bool isRegisterEnabled() const { return m_registerEnabled; }
    // The register button follows the tick.
    void setReadProtocol(bool accepted);
    void enableRegister(bool enabled);
    Q_INVOKABLE void toggle() { setReadProtocol(!m_isReadProtocol); }
    // Shows the text over everything.
    Q_INVOKABLE void showZenvorProtocol();

Q_SIGNALS:
    void changed();

private:
    AccountScreen *m_screen;
    bool m_isReadProtocol = false;
    bool m_registerEnabled = false;
};
