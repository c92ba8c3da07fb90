#pragma once

#include "AccountField.h"
#include "AccountScreen.h"
#include "CodeButton.h"

#include <memory>
#include <session/SilentLogin.h>

// A form that proves a phone number: the reader copies a code from a picture, gets a second one by message,
// and chooses a password. Registration and password reset differ in the values of Manner.
class PhoneCodeScreen : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(AccountField *phone READ phone CONSTANT)
    Q_PROPERTY(AccountField *graphCode READ graphCode CONSTANT)
    Q_PROPERTY(AccountField *autoCode READ autoCode CONSTANT)
    Q_PROPERTY(AccountField *passWord READ passWord CONSTANT)
    Q_PROPERTY(CodeButton *authCodeButton READ authCodeButton CONSTANT)
    Q_PROPERTY(QString graphCodeImage READ graphCodeImage NOTIFY graphCodeImageChanged)
public:
    AccountField *phone() const { return m_phone; }
    AccountField *graphCode() const { return m_graphCode; }
    AccountField *autoCode() const { return m_autoCode; }
    AccountField *passWord() const { return m_passWord; }
    CodeButton *authCodeButton() const { return m_authCodeButton; }
    // An address that holds the whole picture; empty while there is none.
    QString graphCodeImage() const { return m_graphCodeImage; }

    Q_INVOKABLE void refreshGraphCodeBtnClicked();
    Q_INVOKABLE void authCodeBtnClicked();
    // Empties the four fields and takes the picture away; a countdown goes on.
    void empty();
    void back() override;

Q_SIGNALS:
    void graphCodeImageChanged();

protected:
    struct Manner
    {
        QString pictureKey;
        QString codeType;
        QString service; // whose host the network check looks at
        int noticeTime;
        SilentLogin::Cause cause;
        QString success; // shown in place of the service's message, when not null
        QString failure;
    };
    PhoneCodeScreen(const QString &viewFile, const QString &title, QObject *keeper, const Manner &manner);

    bool isConnectionAvailable();
    // Sends the form. After a success the account is logged in silently and all account screens close.
    void submit(const QString &key, const QString &body);

private:
    void fetchPicture(const QString &key, bool tellsFailure);
    void showPicture(const QByteArray &bytes);
    void getAutoCode();
    void codeAnswered(const LoginLibraryReply &reply);
    void closeAll();

    Manner m_manner;
    AccountField *m_phone, *m_graphCode, *m_autoCode, *m_passWord;
    CodeButton *m_authCodeButton;
    QString m_graphCodeImage;
    std::unique_ptr<QObject> m_fetching; // only the latest picture goes with the cookie that comes with it
};
