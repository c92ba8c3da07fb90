#pragma once

#include <QObject>
#include <QRectF>
#include <QtQmlIntegration/qqmlintegration.h>
#include <core/records/people/UserMessage.h>

// The first row of 我的: who is logged in, and whether something new waits for that user.
class MoreUserCell : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(bool loggedIn MEMBER m_loggedIn NOTIFY changed)
    Q_PROPERTY(QString photo READ photo NOTIFY changed)
    Q_PROPERTY(QString name READ name NOTIFY changed)
    Q_PROPERTY(QString sexPicture READ sexPicture NOTIFY changed)
    Q_PROPERTY(QString signature READ signature NOTIFY changed)
    // Empty while it does not show.
    Q_PROPERTY(QRectF alertPoint READ alertPoint NOTIFY changed)
public:
    explicit MoreUserCell(QObject *owner);

    // Reads the profile and the user's mark anew.
    void configerCell();
    void removeAlertPoint();

    QString photo() const { return m_userInfo.userHeadUrl; }
    QString name() const;
    QString sexPicture() const;
    QString signature() const { return m_userInfo.persionalized.simplified(); }
    QRectF alertPoint() const { return m_pointed ? m_pointFrame : QRectF(); }

Q_SIGNALS:
    void changed();

private:
    UserMessage m_userInfo;
    QRectF m_pointFrame{80, 5, 12, 12};
    bool m_loggedIn = false;
    bool m_pointed = false;
};
