#pragma once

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
    Q_PROPERTY(FormField *phone READ phone CONSTANT)
    Q_PROPERTY(FormField *graphCode READ graphCode CONSTANT)
    Q_PROPERTY(FormField *autoCode READ autoCode CONSTANT)
    Q_PROPERTY(FormField *passWord READ passWord CONSTANT)
    Q_PROPERTY(CodeButton *authCodeButton MEMBER m_authCodeButton CONSTANT)
    Q_PROPERTY(QString graphCodeImage READ graphCodeImage NOTIFY graphCodeImageChanged)
public:
    FormField *phone() const { return m_phone; }
    FormField *graphCode() const { return m_graphCode; }
    FormField *autoCode() const { return m_autoCode; }
    FormField *passWord() const { return m_passWord; }
    // An address that holds the whole picture; empty while there is none.
    QString graphCodeImage() const { return m_graphCodeImage; }

    // Slides in with empty fields and fetches a new picture; a countdown goes on.
    void openOver(ViewController *opener);
    Q_INVOKABLE void refreshGraphCodeBtnClicked();
    Q_INVOKABLE void authCodeBtnClicked();
    void back() override;

Q_SIGNALS:
    void graphCodeImageChanged();

protected:
    struct Manner
    {
        QString pictureKey;
        QString codeType;
        QString passwordPlaceholder;
        SilentLogin::Cause cause;
        QString success; // shown in place of the service's message, when not null
        QString failure;
    };
    PhoneCodeScreen(const Setup &setup, const Manner &manner, QObject *keeper);

    // Sends the form. After a success the account is logged in silently and all account screens close.
    void submit(const QString &key, const QString &body);

private:
    enum class OnFailure { Tell, KeepQuiet };
    void autoRefreshGraphCodeImage();
    void fetchPicture(const QString &key, OnFailure onFailure);
    void showPicture(const QByteArray &bytes);
    void getAutoCode();
    void codeAnswered(LoginLibraryReply reply);
    void closeAll();
    void empty();

    Manner m_manner;
    FormField *m_phone, *m_graphCode, *m_autoCode, *m_passWord;
    CodeButton *m_authCodeButton;
    QString m_graphCodeImage;
    std::unique_ptr<QObject> m_fetching; // only the latest picture goes with the cookie that comes with it
};
