#pragma once

#include <chat/lists/contacts/ZVContactsViewController.h>
#include <chat/lists/recent/ZVlastContactsViewController.h>

#include <optional>

class Hud;

// The chat's home: the tabs "消息", with the number of unread messages, and "通讯录". The first time that a
// reader sees it, it asks who is nearby.
class NobChatHostViewController : public ZVNaviBootViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(ViewController *messages READ messages CONSTANT)
    Q_PROPERTY(ViewController *contacts READ contacts CONSTANT)
    Q_PROPERTY(int currentTab READ currentTab NOTIFY currentTabChanged)
    Q_PROPERTY(ChatBadge badge READ badge NOTIFY badgeChanged)
public:
    // The one host, kept for as long as the app's window.
    static NobChatHostViewController *sharNobChatHostViewController();

    // Only the title that it has when it is first shown counts.
    void setSceneTitle(const QString &title) { m_sceneTitle = title; }
    // Colour, back control and the room for the main menu, as ZVContactsUtil has them now.
    void takeSettings();

    ZVlastContactsViewController *messages() { return &m_messages; }
    ZVContactsViewController *contacts() { return &m_contacts; }
    int currentTab() const { return m_currentTab; }
    Q_INVOKABLE void selectTab(int tab);
    ChatBadge badge() const { return m_badge; }

    void getNearUserData();
    void reloadNumberTitle();
    void returnButton();
    void backAction() override;

Q_SIGNALS:
    void currentTabChanged();
    void badgeChanged();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewDidAppear() override;
    QList<ViewController *> shownScreens() const override;

private:
    explicit NobChatHostViewController(QObject *keeper);
    void setNavbackGround(const QString &title);
    void welcomeReader();
    void endWaiting();
    void tellOfDamage();

    ZVlastContactsViewController m_messages{this};
    ZVContactsViewController m_contacts{this};
    ViewController *const m_pages[2] = {&m_messages, &m_contacts};
    int m_currentTab = 0;
    QString m_sceneTitle;
    ChatBadge m_badge;
    std::optional<QString> m_loginUserId; // for whom the people nearby were asked
    QPointer<Hud> m_waitingSign;
    ClockTimer m_patience;
};
