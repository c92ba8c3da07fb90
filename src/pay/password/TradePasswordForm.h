#pragma once

#include <core/forms/FormScreen.h>
#include <core/state/PaymentUnderWay.h>
#include <core/state/PresentUser.h>
#include <kit/dialogs/Hud.h>
#include <session/ServiceLibrary.h>

// What stands in the form's fields. The current password is asked for only where it is changed.
struct TypedPasswords
{
    QString current, chosen, repeated;
};

// What they have to fulfil, and what is said otherwise.
struct PasswordRule
{
    enum Emptied { Nothing, Repetition, Both }; // so many fields, from the end

    std::function<bool(const TypedPasswords &)> holds;
    QString fault;
    Emptied emptied = Nothing;
};

// A form that sets or changes the reader's trade password, which leaves only as its digest. It sends one
// request at a time, and closes when another user comes. Its screens differ in the values of Manner.
class TradePasswordForm : public FormScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QQmlListProperty<FormField> fields READ fields CONSTANT)
    Q_PROPERTY(QColor buttonColor READ buttonColor CONSTANT)
public:
    enum class Tells { ByAlert, BySign }; // the outcome; the waiting sign does it for a moment before it goes
    struct Manner
    {
        QString title;
        QColor color;
        QColor buttonColor = {};  // none: the bar's
        QStringList placeholders; // the current password's comes first, if there is one
        QList<PasswordRule> rules = {};
        QString alertTitle = {}, alertButton = {};
        QString offlineNotice = {};
        int offlineTime = 0; // milliseconds
        HudLook sign = {};
        LibraryCall service = {};
        std::function<QString(const TypedPasswords &)> body = {};
        Tells tells = Tells::ByAlert;
        QString success = {}, failure = {};
    };

    // What the service reads when one password is to take another's place.
    static QString changeBody(const QString &oldPassword, const QString &newPassword);

    Q_INVOKABLE void confirmBtnClicked();

protected:
    explicit TradePasswordForm(const Manner &manner);

    // The reader has been told that the password is set.
    virtual void finished() { leave(); }
    void backBtnClicked() override { leave(); }
    // Pops the form, or slides it off the screen that it lies over.
    void leave();

private:
    QQmlListProperty<FormField> fields() { return {this, &m_fields}; }
    QColor buttonColor() const;
    TypedPasswords typed() const;
    bool isConnectionAvailable();
    void requestData();
    void send(QStringList bodies, const TypedPasswords &passwords);
    void answered(const LibraryReply &reply);
    void hideSign();
    QString outcomeOf(const LibraryReply &reply) const;

    Manner m_manner;
    QList<FormField *> m_fields;
    QPointer<Hud> m_sign;
    QList<TypedPasswords> m_uncertain; // were sent, and nobody said what became of them; the last comes first
    PresentUser m_user{[this] { leave(); }};
    PaymentUnderWay m_isAtMoney{this};
};
