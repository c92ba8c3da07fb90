/*
 * Copies the publisher's details from a reply as text; each key is spelled like its field, and
 * several numbers in Telephone stay one text.
 */
#include "PublisherInfo.h"

#include <kit/text/Values.h>

using Values::text;

PublisherInfo::PublisherInfo(const QJsonObject &reply)
{
    Address = text(reply[u"Address"]);
    CompanyPhone = text(reply[u"CompanyPhone"]);
    Description = text(reply[u"Description"]);
    DetailContent = text(reply[u"DetailContent"]);
    HomePage = text(reply[u"HomePage"]);
    LogoUrl = text(reply[u"LogoUrl"]);
    Name = text(reply[u"Name"]);
    OrgId = text(reply[u"OrgId"]);
    Telephone = text(reply[u"Telephone"]);
}
