/*
 * Reads a change to a column from a reply's members and can turn it into a column.
 */
#include "PartUpdateStatus.h"

#include <kit/text/Values.h>

using Values::int32;
using Values::text;

PartUpdateStatus::PartUpdateStatus(const QJsonObject &reply)
{
    partId = text(reply[u"PartId"]);
    partName = text(reply[u"PartName"]);
    orderStatus = int32(reply[u"OrderStatus"]);
    status = int32(reply[u"Status"]);
    order = int32(reply[u"Order"]);
}

// order becomes partOrder and status is not carried over; what is not set here keeps Part's own
// defaults.
Part PartUpdateStatus::newPartFromUpdate() const
{
    Part part;
    part.partId = partId;
    part.partName = partName;
    part.orderStatus = orderStatus;
    part.partOrder = order;
    return part;
}
