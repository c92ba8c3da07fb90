#pragma once

#include "PersonalRow.h"

#include <QJsonObject>
#include <core/doors/SquareDoors.h>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/RecordList.h>
#include <memory>

class Hud;

// "个人主页": a user's picture, name, level and mood, and the ways to account, coins, messages, orders and
// red envelopes. A page that was made without a user id shows whoever is logged in.
class HPPersonalInfoViewController : public ViewController, public MindsTheLogoutItself
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(QString userName READ userName NOTIFY userChanged)
    Q_PROPERTY(QString userIconUrl READ userIconUrl NOTIFY userChanged)
    Q_PROPERTY(QString userMood READ userMood NOTIFY userChanged)
    Q_PROPERTY(QString userLevel READ userLevel NOTIFY userChanged)
    Q_PROPERTY(bool waiting MEMBER m_waits NOTIFY waitingChanged)
public:
    // Every type but the first closes the page at a logout.
    enum IntegrationType { StaysAtLogout = 0, WithoutOrders = 1 };

    HPPersonalInfoViewController(const QColor &skinColor, int integrationType);
    HPPersonalInfoViewController(const QString &userId, const QString &userName, const QString &userIcon,
                                 const QColor &skinColor, int integrationType);

    // The host's settings, before the page is shown. The page keeps a screen that has no parent.
    void setMyInformationController(ViewController *screen) { m_myInformationController = kept(screen); }
    void setMyAccountController(ViewController *screen) { m_myAccountController = kept(screen); }
    void setMyCommunicationController(ViewController *screen) { m_myCommunicationController = kept(screen); }
    void setIsShowMyInformation(bool shown) { m_isShowMyInformation = shown; }
    void setIsShowMyAccount(bool shown) { m_isShowMyAccount = shown; }
    void setIsShowMyOrderList(bool shown) { m_isShowMyOrderList = shown; }
    void setTitleText(const QString &text);

    CustomNav *nav() const { return m_nav; }
    RecordList<PersonalRow> *rows() { return &m_rows; }
    // Of its own bar, and of every screen that it opens.
    QColor getNavColor() const { return m_nav->color(); }
    QString userId() const { return m_userId; }
    // Each with its fallback while nothing is known.
    QString userName() const;
    QString userIconUrl() const { return m_user.iconUrl; }
    QString userMood() const;
    QString userLevel() const { return m_user.level.isEmpty() ? u"0"_s : m_user.level; }

    // By the row's text.
    Q_INVOKABLE void choose(const QString &text);

Q_SIGNALS:
    void userChanged();
    void waitingChanged();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;

private:
    struct Known
    {
        QString defaultName = {}; // the one that the page was made with
        QString name = {}, iconUrl = {}, mood = {}, level = {};
    };

    static Known presentReader();
    ViewController *kept(ViewController *screen);
    QList<QStringList> itemNameList() const;
    void zvLoginPlugLogout();
    void followSession();
    void close(bool animated);

    void getUserInfoFromServer();
    void getUserLevelFromServer();
    void ask(const QString &address, std::function<void(const QJsonObject &)> take);
    void setWaiting(bool waits);
    void fail(const QString &text);

    // HPPersonalInfoRows.cpp
    void externalBtnMyInfo();
    void externalBtnMyAccount();
    void externalBtnCheckgoldcoin();
    void externalBtnZVCommunication();
    void externalBtnMyOrderList();
    void externalBtnMySquare();
    void mineRedBonusAction();
    void mineMultitudeSellAction();
    void mineCrowdfundingAction();
    void showLandingPage(const QString &address, const QString &title);

    CustomNav *m_nav;
    RecordList<PersonalRow> m_rows;
    int m_integrationType;
    bool m_followsSession;
    QString m_userId;
    QString m_userAppId;
    Known m_user;
    std::unique_ptr<QObject> m_requests; // their context: those for a former user end with it
    QPointer<ViewController> m_myInformationController, m_myAccountController, m_myCommunicationController;
    QPointer<Hud> m_message;
    bool m_isShowMyInformation = false;
    bool m_isShowMyAccount = true;
    bool m_isShowMyOrderList;
    bool m_shouldReloadNameAndIcon = false;
    bool m_waits = false;
};
