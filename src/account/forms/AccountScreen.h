#pragma once

#include "AccountField.h"

#include <core/widgets/CustomNav.h>
#include <functional>
#include <kit/dialogs/Hud.h>
#include <kit/screens/ViewController.h>
#include <session/LoginLibraryCall.h>

// What all account screens share: the bar with the way back to whoever asked for them, their alerts, the
// network check, and calls under a waiting sign.
class AccountScreen : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(bool covered READ isCovered NOTIFY coveredChanged)
public:
    struct Setup
    {
        QString viewFile, title;
        QString service = u"user"_s; // whose host the network check looks at
        int offlineNoticeTime = 2'500;
        CustomNav::Button right = {};
    };
    static constexpr int briefTime = 1'000, toastTime = 2'000;

    AccountScreen(const Setup &setup, QObject *keeper);

    CustomNav *nav() const { return m_nav; }
    // Whether a screen that this one opened lies over it: taps and keys belong to that one.
    bool isCovered() const;
    // Slides a page in over the whole window.
    void present(ViewController *page);
    virtual void back();

    static QString currentUser();
    static void say(const QString &message, QObject *context = nullptr,
                    std::function<void()> afterwards = {});
    static void toast(const QString &text, int milliseconds = toastTime);

Q_SIGNALS:
    void coveredChanged();

protected:
    using Answer = std::function<void(const LoginLibraryReply &)>;
    using AnswerUnderSign = std::function<void(const QPointer<Hud> &, const LoginLibraryReply &)>;

    virtual void backBtnClicked() { back(); }
    AccountField *addField(AccountField::Kind kind, const char *placeholderKey);
    // Says the first of the faults that is not null; false when there is none.
    static bool saysFault(std::initializer_list<QString> faults);
    // Says so for a while when the screen's service is out of reach.
    bool isConnectionAvailable();

    static HudLook waitingSign(const QString &text = u"请稍候....."_s);
    static HudLook dimmedSign(const QString &text);
    // Shows the sign until the answer is there. What was asked with one user's credential is not answered to
    // the next.
    void ask(const LoginLibraryCall &call, Answer answer, const HudLook &sign = waitingSign());
    // The same, but the answer takes over the sign.
    void askAndHoldSign(const LoginLibraryCall &call, AnswerUnderSign answer,
                        const HudLook &sign = waitingSign());
    // The sign tells the outcome for a moment before it goes.
    void conclude(const QPointer<Hud> &sign, const QString &outcome, std::function<void()> afterwards);

private:
    Setup m_setup;
    CustomNav *m_nav;
    QPointer<ViewController> m_presented;
};
