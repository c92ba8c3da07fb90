#pragma once

#include <session/LoginLibraryCall.h>

// The phone number and the e-mail address of an account, as "my account" lists them.
class AccountNames
{
public:
    struct Entry
    {
        QString cellText;
        QString value; // empty when there is none
        // The value when it really is a phone number or an address.
        QString detail = {};
    };

    explicit AccountNames(const QString &loginName = {});
    // Asks for what the service knows of the present user's account.
    static LoginLibraryCall call();
    // Takes that over.
    void apply(const LoginLibraryReply &reply);

    Entry phone() const;
    Entry email() const;
    // Whether a tap leads to the binding of a new value.
    static bool canBind(const Entry &entry);

private:
    Entry m_phone{u"手机帐号"_s, u""_s};
    Entry m_email{u"邮箱帐号"_s, u""_s};
    bool m_localAccountType; // the login name is neither
};
