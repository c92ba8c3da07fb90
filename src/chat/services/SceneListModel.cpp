/*
 * Reads id and name from two kinds of JSON records that use different keys; the other fields stay
 * empty.
 */
#include "SceneListModel.h"

#include <kit/text/Values.h>

SceneListModel SceneListModel::from(const QJsonValue &scene)
{
    return {Values::text(scene[u"Id"], {}), Values::text(scene[u"Name"], {})};
}

SceneListModel SceneListModel::fromContact(const QJsonValue &group)
{
    return {Values::text(group[u"cId"], {}), Values::text(group[u"cName"], {})};
}
