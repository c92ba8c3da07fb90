#pragma once

#include "AccountScreen.h"

#include <kit/Clock.h>
#include <kit/WebPage.h>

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
    using Told = std::function<void(const Result &)>;

    // The context is who is told.
    ThirdPartyViewController(const Request &request, QObject *context, Told loginWithName);

    WebPage *page() { return &m_page; }

protected:
    void viewDidLoad() override;

private:
    WebPage::Verdict shouldStartLoad(const WebPage::Navigation &navigation);
    void finished(const QString &address);

    Request m_request;
    QPointer<QObject> m_context;
    Told m_loginWithName;
    WebPage m_page;
    ClockTimer m_patience;
};
