#pragma once

#include <core/forms/FormScreen.h>
#include <functional>
#include <kit/dialogs/Hud.h>
#include <memory>
#include <session/LoginLibraryCall.h>

// What all account screens share: the face style's colour, the way back to whoever asked for them, their
// alerts, the network check, and calls under a waiting sign.
class AccountScreen : public FormScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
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

    bool isCovered() const override;
    // Slides a page in over the whole window.
    void present(ViewController *page);
    virtual void back();

    static QString currentUser();
    static void say(const QString &message, QObject *context = nullptr,
                    std::function<void()> afterwards = {});
    static void toast(const QString &text, int milliseconds = toastTime);
    static bool succeeded(const LoginLibraryReply &reply);
    // What the service says about it. One that is ill, or refuses without a word, leaves that to the screen,
    // and a screen can have its own words for a success.
    static QString newsOf(const LoginLibraryReply &reply, const QString &failure,
                          const QString &success = {});

protected:
    using Answer = std::function<void(const LoginLibraryReply &)>;
    using AnswerUnderSign = std::function<void(const QPointer<Hud> &, const LoginLibraryReply &)>;

    void viewWillAppear() override { nav()->setColor(faceColor()); }
    void viewDidDisappear() override { m_visit.reset(); }
    void backBtnClicked() override { back(); }
    FormField *addField(FormField::Kind kind, const char *placeholderKey);
    // Says the first of the faults that is not null; false when there is none.
    static bool saysFault(std::initializer_list<QString> faults);
    // Says so for a while when the screen's service is out of reach.
    bool isConnectionAvailable();

    static HudLook waitingSign(const QString &text = u"请稍候....."_s);
    static HudLook dimmedSign(const QString &text);
    // Shows the sign until the answer is there. What was asked with one user's credential is not answered to
    // the next. Whoever leaves the screen from under a sign that can be left gives the question up.
    void ask(const LoginLibraryCall &call, Answer answer, const HudLook &sign = waitingSign());
    // The same, but the answer takes over the sign.
    void askAndHoldSign(const LoginLibraryCall &call, AnswerUnderSign answer,
                        const HudLook &sign = waitingSign());
    // The sign tells the outcome for a moment before it goes.
    void conclude(const QPointer<Hud> &sign, const QString &outcome, std::function<void()> afterwards);

private:
    Setup m_setup;
    QPointer<ViewController> m_presented;
    std::unique_ptr<QObject> m_visit; // what is only looked up ends with it
};
