/*
 * Carries mentions between their JSON form and the record, and keeps the one list of pending
 * mentions that all callers share.
 */
#include "SysPresenter.h"

#include <kit/text/Values.h>
#include <limits>

namespace {

// The smallest qint64 stands for "no whole number", so a place of exactly that value is lost too.
std::optional<qsizetype> placeIn(const QJsonValue &value)
{
    constexpr qint64 none = std::numeric_limits<qint64>::min();
    const qint64 place = value.toInteger(none);
    return place == none ? std::nullopt : std::optional(place);
}

} // namespace

void SysPresenter::setValuesForKeysWithDictionary(const QJsonObject &dictionary)
{
    name = Values::text(dictionary[u"userName"], {});
    userId = Values::text(dictionary[u"userId"], {});
    end = placeIn(dictionary[u"end"]);
    start = placeIn(dictionary[u"start"]);
    appId = Values::text(dictionary[u"userAppId"], {});
}

QJsonObject SysPresenter::dictionary() const
{
    QJsonObject dictionary{{u"userId"_s, userId}, {u"userName"_s, name}};
    if (start) dictionary[u"start"] = qint64(*start);
    if (end) dictionary[u"end"] = qint64(*end);
    // A new record has an empty appId, which is written; only a null one, as reading a missing key
    // leaves it, is left out.
    if (!appId.isNull()) dictionary[u"userAppId"] = appId;
    return dictionary;
}

QString SysPresenter::description() const
{
    const auto text = [](std::optional<qsizetype> place) {
        return place ? QString::number(*place) : u"(null)"_s;
    };
    return u" presnter=%1 ,\r  name=%2,\rend=%3,\r start=%4,\r"_s.arg(userId, name, text(end), text(start));
}

// The end is inclusive: a name of 3 characters at index 5 gives 5 and 8.
void SysPresenter::placeAt(qsizetype index)
{
    start = index;
    end = index + name.size();
}

SysPresenterData &SysPresenterData::defaultSysPresenterData()
{
    static SysPresenterData pending;
    return pending;
}
