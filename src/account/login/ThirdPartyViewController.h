#pragma once

#include <core/web/screen/WebScreen.h>

// The platform's page on which people log in with another service's account, or bind one to theirs. Its
// outcome comes as an address of the scheme "thirdlogin".
class ThirdPartyViewController : public WebScreen
{
    Q_OBJECT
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

Q_SIGNALS:
    // After a binding the page closes by itself; after a login that is left to the login screen.
    void loginWithName(const ThirdPartyViewController::Result &result);

private:
    void outcomeCame(const PageNavigation &navigation);
    void handOver(const QString &address);

    Request m_request;
};
