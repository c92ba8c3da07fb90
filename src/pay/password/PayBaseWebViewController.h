#pragma once

#include <core/state/PaymentUnderWay.h>
#include <core/state/PresentUser.h>
#include <core/web/screen/WebScreen.h>

// The platform's pages about the questions that guard the trade password. Their address tells who the reader
// is, so they close when another user comes. The way back leaves them, whatever page is shown.
class PayBaseWebViewController : public WebScreen
{
    Q_OBJECT
protected:
    PayBaseWebViewController(const QString &title, const QColor &color) : WebScreen(title), m_color(color) {}

    // Without a close function the screen leaves whoever shows it.
    void describe(const QString &path, const QList<AddressRule> &rules, std::function<void()> close = {});
    // The page on which people answer their questions and then choose a new password. Who cannot answer is
    // led to the customer service's notice, which `notice` makes: it is given the screen below this one, if
    // there is one.
    void describeAnswers(std::function<ViewController *(ViewController *backTo)> notice);
    void viewDidLoad() override;

private:
    QColor m_color;
    PresentUser m_user{[this] { leave(); }};
    PaymentUnderWay m_isAtMoney{this};
};

// The same in the colour of the account screens. It closes together with the navigation that it began.
class LoginPayBaseWebView : public PayBaseWebViewController
{
    Q_OBJECT
protected:
    explicit LoginPayBaseWebView(const QString &title);
};
