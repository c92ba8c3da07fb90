/*
 * Copies one attachment's JSON into the record, with Status as a number and the rest as text.
 */
#include "Attachment.h"

#include <kit/text/Values.h>

using Values::int32;
using Values::text;

Attachment::Attachment(const QJsonObject &reply)
{
    linkAddress = text(reply[u"LinkAddress"]);
    status = int32(reply[u"Status"]);
    newsId = text(reply[u"NewsId"]);
    fileName = text(reply[u"FileName"]);
}
