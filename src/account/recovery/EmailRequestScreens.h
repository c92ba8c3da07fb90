#pragma once

#include <account/forms/AccountScreen.h>

// One e-mail address and a button that sends it; the rest happens in the reader's mail.
class EmailRequestScreen : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(FormField *emailAddress MEMBER m_emailAddress CONSTANT)
    Q_PROPERTY(QString explanation READ explanation CONSTANT)
    Q_PROPERTY(bool sendEnabled READ isSendEnabled NOTIFY sendEnabledChanged)
public:
    QString explanation() const { return m_manner.explanation; }
    bool isSendEnabled() const { return m_sendEnabled; }

    // Slides in, ready to send; after a success the button rests until the next visit.
    void openOver(ViewController *opener);
    Q_INVOKABLE void sendBtnClicked();
    void back() override;

Q_SIGNALS:
    void sendEnabledChanged();

protected:
    struct Manner
    {
        QString title, explanation;
        const char *placeholderKey;
        int offlineNoticeTime;
        QString failure;
        QString success = {}; // shown in place of the service's message, when not null
    };
    EmailRequestScreen(const Manner &manner, QObject *keeper);
    virtual LoginLibraryCall callFor(const QString &email) const = 0;

private:
    void enableSend(bool enabled);

    Manner m_manner;
    FormField *m_emailAddress;
    bool m_sendEnabled = true;
};

// Asks for a mail with which the password can be set anew.
class EmailFindPasswordViewController : public EmailRequestScreen
{
    Q_OBJECT
public:
    explicit EmailFindPasswordViewController(QObject *keeper);

protected:
    LoginLibraryCall callFor(const QString &email) const override;
};

// Asks for a mail that binds its address to the account.
class EmailAccountBindViewController : public EmailRequestScreen
{
    Q_OBJECT
public:
    explicit EmailAccountBindViewController(QObject *keeper);

protected:
    LoginLibraryCall callFor(const QString &email) const override;
};
