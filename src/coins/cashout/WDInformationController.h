#pragma once

#include "CashOutScreen.h"
#include "WithdrawAccount.h"

// How much is to be cashed out, by whom, and where they can be called.
class WDInformationController : public CashOutScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QString coin READ coin NOTIFY balanceChanged)
    Q_PROPERTY(QString totalRMB READ totalRMB NOTIFY balanceChanged)
    Q_PROPERTY(FormField *wdCoin MEMBER m_wdCoin CONSTANT)
    Q_PROPERTY(FormField *wdUser MEMBER m_wdUser CONSTANT)
    Q_PROPERTY(FormField *wdPhone MEMBER m_wdPhone CONSTANT)
public:
    WDInformationController(const GMInitParameters &parameters, const WithdrawAccount &account);

    // The balance as this form shows it, with two marks at the most.
    static QString coinText(QString digits);
    static QString rmbText(Coins coins);

    Q_INVOKABLE void goToWithDrawals();

Q_SIGNALS:
    void balanceChanged();
    // The field with this name gets the keyboard.
    void fieldWanted(const QString &name);

protected:
    void viewDidLoad() override;

private:
    QString coin() const { return m_balance ? coinText(QString::number(*m_balance)) : u"--"_s; }
    QString totalRMB() const { return m_balance ? rmbText(*m_balance) : u"--"_s; }
    void showBalance(const LibraryReply &reply);
    // In coins; the field counts thousands.
    Coins amount() const;
    // Otherwise it says so, and the amount goes.
    bool balanceSuffices();
    void refuse(const QString &fault, const char *field);

    WithdrawAccount m_account;
    FormField *m_wdCoin, *m_wdUser, *m_wdPhone;
    std::optional<Coins> m_balance;
};
