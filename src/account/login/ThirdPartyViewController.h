#pragma once

#include <account/forms/AccountScreen.h>
#include <kit/Clock.h>
#include <kit/web/WebPage.h>

// The platform's page on which people log in with another service's account, or bind one to theirs. Its
// outcome comes as an address of the scheme "thirdlogin".
class ThirdPartyViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(WebPage *page READ page CONSTANT)
public:
    enum Purpose { Login, Binding };
    struct Request
    {
        QString titleText;
        Purpose rbType = Login;
        int wbType = 0; // the other service
        QString userId = {};
    };
    struct Result
    {
        QString name, password;
        int wbType;
        int code; // 0 when the page gave none
    };

    explicit ThirdPartyViewController(const Request &request);

    WebPage *page() { return &m_page; }

Q_SIGNALS:
    // After a binding the page closes by itself; after a login that is left to the login screen.
    void loginWithName(const ThirdPartyViewController::Result &result);

protected:
    void viewDidLoad() override;

private:
    void load();
    WebPage::Verdict shouldStartLoad(const WebPage::Navigation &navigation);
    void handOver(const QString &address);

    Request m_request;
    WebPage m_page;
    ClockTimer m_patience;
};
