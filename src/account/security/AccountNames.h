#pragma once

#include <session/LoginLibraryCall.h>

// The phone number and the e-mail address of an account, as "my account" lists them.
class AccountNames
{
public:
    struct Entry
    {
        QString cellText;
        QString value; // empty when there is none: then one can be bound
    };

    explicit AccountNames(const QString &loginName = {});
    // Asks for what the service knows of the present user's account.
    static LoginLibraryCall call();
    // Takes that over. An account can have further names, which are neither: those fill no row.
    void apply(const LoginLibraryReply &reply);

    const Entry &phone() const { return m_phone; }
    const Entry &email() const { return m_email; }

private:
    Entry m_phone{u"手机帐号"_s, u""_s};
    Entry m_email{u"邮箱帐号"_s, u""_s};
    bool m_localAccountType; // the login name is neither
};
