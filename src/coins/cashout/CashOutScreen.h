#pragma once

#include "../GMInitParameters.h"

#include <core/forms/FormScreen.h>
#include <core/state/PaymentUnderWay.h>
#include <core/state/PresentUser.h>
#include <core/widgets/notices/HeldSign.h>
#include <session/ServiceLibrary.h>

// One of the screens on which coins are cashed out. They stand on each other above the coins' home, wear the
// module's colour, and close together when another user comes.
class CashOutScreen : public FormScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QColor buttonColor READ buttonColor CONSTANT)
public:
    // Back to whoever opened the first of them.
    void leaveCashOut(bool animated = true);

protected:
    // `plainButton` is the main button's colour when the host has no picture for it; none: the bar's.
    CashOutScreen(const QString &viewFile, const QString &title, const GMInitParameters &parameters,
                  const QColor &plainButton = {});

    const GMInitParameters &gmInitParameters() const { return m_parameters; }
    const QString &userId() const { return m_user.id(); }
    // Of the main button.
    QColor buttonColor() const;
    void backBtnClicked() override;

    static void say(const QString &message, QObject *context = nullptr,
                    std::function<void()> afterwards = {});
    static LibraryCall call(const QString &key, const QString &pattern, const QStringList &values);
    // Lists the user's accounts.
    LibraryCall accountsCall() const;
    // The sign stands until the answer is there. Without a network it says so instead, and sends nothing.
    void ask(const LibraryCall &call, const HeldSign &sign, LibraryAnswer answer);

private:
    GMInitParameters m_parameters;
    PresentUser m_user;
    PaymentUnderWay m_isAtMoney{this};
    QColor m_plainButton;
};
