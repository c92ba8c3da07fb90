#pragma once

#include <QJsonObject>
#include <kit/screens/ViewController.h>

class Hud;

// Invites the reader to a lottery once the app has started.
class ActivityView : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QString pictureAddress READ pictureAddress CONSTANT)
public:
    // The lottery's name and picture ("m_Item2", "m_Item3"), and the advertisement ("ADId", "BizId").
    ActivityView(const QJsonObject &dictionary, const QJsonObject &lotteryDic);

    // Joins the lottery, or first leads to the login.
    Q_INVOKABLE void ActivityButtonClickedGo();
    // Closes the invitation.
    Q_INVOKABLE void ActivityButtonClick();
    static QString getUrlParameter(const QString &advertisement);
    void markActivityBizId() const;
    // The first that no account on this phone has joined or closed yet; an empty one without any.
    static QJsonObject LotteryNoRemind(const QJsonArray &advertisements);

    void judgeMentIsOrNotBindPhone(std::function<void(bool isBound)> answer);
    // The answer to a question whether to bind one.
    static void alertViewWillDismiss(int button);

private:
    QString pictureAddress() const { return m_pictureAddress; }

    QString m_pictureAddress;
    QJsonObject m_lottDic;
};
