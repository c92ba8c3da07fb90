/*
 * Reads the writer of a post, comment or praise from the service's object and from an archive map;
 * both readers fill the struct by position, in the order name, headerIcon, userId.
 */
#include "HDOrgUserInfoShortDTO.h"

#include <kit/text/Values.h>

HDOrgUserInfoShortDTO HDOrgUserInfoShortDTO::writerOf(const QJsonObject &object)
{
    return {Values::text(object[u"UserName"]), Values::text(object[u"UserIcon"]),
            Values::text(object[u"UserId"])};
}

QVariantMap HDOrgUserInfoShortDTO::encodeWithCoder() const
{
    return {{u"name"_s, name}, {u"headerIcon"_s, headerIcon}, {u"userId"_s, userId}};
}

HDOrgUserInfoShortDTO HDOrgUserInfoShortDTO::initWithCoder(const QVariantMap &archive)
{
    return {Values::text(archive[u"name"_s]), Values::text(archive[u"headerIcon"_s]),
            Values::text(archive[u"userId"_s])};
}
