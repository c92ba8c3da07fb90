#pragma once

#include "EarnTile.h"
#include "LoginInvitation.h"

#include <kit/screens/RecordList.h>
#include <kit/screens/ViewController.h>

// What the host of the tasks does for them.
struct EarnGoldDelegate
{
    std::function<void()> earnViewClickToLogin;
    std::function<void()> earnViewClickToBindPhone;
    std::function<void(const EarnTask &)> earnViewClickToEarnTheGold;
    // After each tap: how many marks are left.
    std::function<void(qint64)> theNewiconCount;
};

// The tasks by which coins are earned: a grid of tiles that lies in the coins' home. It asks for them once,
// when it is made, and lays them out again by itself for another reader.
class EarnGoldScrollView : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by the coins' home")
    Q_PROPERTY(QAbstractItemModel *tiles READ tiles CONSTANT)
    Q_PROPERTY(double contentHeight READ contentHeight NOTIFY laidOut)
    Q_PROPERTY(LoginInvitation *invitation READ invitation CONSTANT)
    Q_PROPERTY(bool waiting READ isWaiting NOTIFY waitingChanged)
public:
    explicit EarnGoldScrollView(EarnGoldDelegate delegate);

    // Those that wear a mark. Lays the tiles out again. Each tap takes one away, so what is left stands here.
    void setZVGoldNewItems(const QStringList &identifiers);
    QStringList ZVGoldNewItems() const { return m_newItems; }

    // The tasks.
    QList<EarnTask> jsArray() const { return m_jsArray; }
    // Lays their tiles out.
    void addview();
    // Whether the user has bound a phone; false too when that cannot be learned.
    void judgeMentIsOrNotBindPhone(std::function<void(bool isBound)> answer);
    // The answer to an alert that offers to bind one.
    void alertViewClickedButtonAtIndex(int button);

    QAbstractItemModel *tiles() { return &m_tiles; }
    double contentHeight() const;
    LoginInvitation *invitation() { return &m_invitation; }
    bool isWaiting() const { return m_waiting; }
    Q_INVOKABLE void goTotheWebView(const EarnTile &tile);
    Q_INVOKABLE void goToLand() { m_delegate.earnViewClickToLogin(); }

Q_SIGNALS:
    void laidOut();
    void waitingChanged();

protected:
    void viewDidAppear() override { m_invitation.startTimers(); }
    void viewWillDisappear() override { m_invitation.stopTimers(); }

private:
    void requestDataFromServer();
    void take(const QJsonValue &tasks);
    void setWaiting(bool waiting);
    void showTiles();
    void fetchPictures();
    void addAnimitionLogin();
    void noteMarksLeft() const;

    EarnGoldDelegate m_delegate;
    QStringList m_newItems;
    QList<EarnTask> m_jsArray;
    RecordList<EarnTile> m_tiles;
    LoginInvitation m_invitation{this};
    bool m_waiting = false;
};
