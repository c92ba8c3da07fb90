/*
 * Fills a person's record from a reply, the details as text and their visibility as flags; some
 * fields are named unlike their keys, so uQQ comes from QQ and uTag from Tag.
 */
#include "User.h"

#include <kit/text/Values.h>

using Values::flag;
using Values::text;

User::User(const QJsonObject &reply)
{
    uQQ = text(reply[u"QQ"]);
    headIcon = text(reply[u"HeadIcon"]);
    email = text(reply[u"Email"]);
    uTag = text(reply[u"Tag"]);
    userName = text(reply[u"Name"]);
    sexVisibility = flag(reply[u"SexVisibility"]);
    tel = text(reply[u"Tel"]);
    birthday = text(reply[u"Birthday"]);
    telVisibility = flag(reply[u"TelVisibility"]);
    emailVisibility = flag(reply[u"EmailVisibility"]);
    gender = text(reply[u"Gender"]);
    account = text(reply[u"Account"]);
    birthdayVisibility = flag(reply[u"BirthdayVisibility"]);
}
