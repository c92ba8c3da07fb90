#pragma once

#include <QObject>
#include <QPointer>
#include <QtQmlIntegration/qqmlintegration.h>
#include <square/SquareRouter.h>

// Introduces the user of a page: icon, name, level and mood, and the way to a conversation.
class UserPageHeader : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QString name READ name NOTIFY changed)
    // That of the name which the opener knew: what stands beside it does not jump.
    Q_PROPERTY(double nameWidth READ nameWidth CONSTANT)
    Q_PROPERTY(QString userIconURL READ userIconURL NOTIFY changed)
    Q_PROPERTY(QString userMood READ userMood NOTIFY changed)
    Q_PROPERTY(QString userLevel READ userLevel NOTIFY changed)
public:
    UserPageHeader(ViewController *page, const UserVisit &visit);

    QString name() const { return m_name; }
    double nameWidth() const { return m_nameWidth; }
    QString userIconURL() const { return m_userIconURL; }
    QString userMood() const { return m_userMood; }
    QString userLevel() const { return m_userLevel; }

    // Under a sign that leaves the way back free.
    void getUserInfoAndMood();
    void getUserLebel();
    // Asks for the user once more when no answer came, or after a visit to the reader's own profile.
    void reloadIfNeeded();
    Q_INVOKABLE void sendMessageButtonClicked();

Q_SIGNALS:
    void changed();
    // For the page's toast.
    void failed(const QString &message);

private:
    bool isOwnRecord() const;
    void showUser(const QJsonObject &user);
    void setUserMood(const QString &mood);
    void setupUserIconAndUserName(const QString &icon, const QString &name);
    void openOwnProfile();
    void openChat();

    ViewController *m_page;
    QString m_userId, m_userAppId;
    HDOrgUserInfoShortDTO m_userInfo;
    QPointer<ViewController> m_setUpController;
    QString m_name;
    double m_nameWidth;
    QString m_userIconURL, m_userMood;
    QString m_userLevel = u"0"_s;
    bool m_shouldReloadNameAndIcon = false;
};
