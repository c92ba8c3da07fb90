#pragma once

#include <core/CustomNav.h>
#include <functional>
#include <kit/Hud.h>
#include <kit/ViewController.h>
#include <session/LoginLibraryCall.h>

// What all account screens share: the bar with the way back to whoever asked for them, their alerts, the
// network check, and calls under a waiting sign.
class AccountScreen : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
public:
    AccountScreen(const QString &viewFile, const QString &title, QObject *keeper,
                  const CustomNav::Button &right = {});

    CustomNav *nav() const { return m_nav; }
    virtual void back();

protected:
    using Answer = std::function<void(const LoginLibraryReply &)>;

    static void say(const QString &message);
    // Says so for a while when the host of the service ("login", "user") is out of reach.
    bool isConnectionAvailable(const QString &service, int noticeTime);
    QPointer<Hud> wait(const QString &text = QStringLiteral("请稍候....."));
    // Shows the waiting sign until the answer is there.
    void ask(const LoginLibraryCall &call, Answer answer,
             const QString &waitingText = QStringLiteral("请稍候....."));

private:
    CustomNav *m_nav;
};
