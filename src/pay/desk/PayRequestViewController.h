#pragma once

#include "../GoldPayment.h"

#include <core/widgets/bar/CustomNav.h>
#include <kit/Clock.h>

// How a payment with coins has ended. After a paid one the reader is taken back to the host by himself, or
// first asked to set the questions that guard the trade password.
class PayRequestViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(bool paid READ isPaid CONSTANT)
    Q_PROPERTY(QString message READ message CONSTANT)
    Q_PROPERTY(QStringList captions READ captions CONSTANT)
    Q_PROPERTY(QStringList values READ values CONSTANT)
    Q_PROPERTY(QString countLabel MEMBER m_countLabel NOTIFY countLabelChanged)
public:
    // The result is that of a CoinPayment.
    PayRequestViewController(SharedPayment payment, const QVariantMap &payRequest);

    CustomNav *nav() const { return m_nav; }
    bool isPaid() const;
    QString message() const { return text(u"message"_s); }
    // What was paid to whom, and what is left if the service has told it.
    QStringList captions() const;
    QStringList values() const;

    void backViewController();
    // Counts down to the return, for a host that wants to see that.
    void countDown(int seconds);
    void goldGount();

Q_SIGNALS:
    void countLabelChanged();

protected:
    void viewDidLoad() override;

private:
    QString text(const QString &key) const;
    void backViewControllerWithCheck();
    void setQuestions();
    void postRequestNotification() const;

    SharedPayment m_payment;
    QVariantMap m_payRequest;
    CustomNav *m_nav;
    ClockTimer m_gTime;
    int m_gIndex = 0;
    QString m_countLabel;
};
