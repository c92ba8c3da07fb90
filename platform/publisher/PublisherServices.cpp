/*
 * Tells the app who publishes it, an organisation or a person, as the "owner" entry in the store
 * has it. The two owner commands of the console write that entry and the services read it at each
 * call, so a change counts from the next call on. Both kinds of record have the same fields,
 * except that OrgId is the organisation's alone, so one detail page can show either. That page
 * goes by the type and id asked for, not by the current owner.
 */
#include "platform/accounts/People.h"

namespace platform {

namespace {

// Whatever else the entry holds, even nothing, counts as the organisation.
bool belongsToPerson(const World &world) { return world.store.value("app", "owner") == "person"; }

QString organisationId() { return idOf("organisation"); }

Reply ownerType(const Call &call)
{
    return belongsToPerson(call.world) ? done({{"OwnerType", 0}, {"OwnerId", publisherId()}})
                                       : done({{"OwnerType", 1}, {"OwnerId", organisationId()}});
}

QJsonObject organisationRecord(const World &world)
{
    return done({{"OrgId", organisationId()},
                 {"SubId", publisherId()},
                 {"Name", "澜湾日报社"},
                 {"Address", "澜湾市南屿区望潮路18号"},
                 {"CompanyPhone", "0570-6021188"},
                 {"Telephone", "0570-6021100,400-057-0110"},
                 {"Description", "一家住在江边的报社，写城市里的大事和小事。"},
                 {"DetailContent", pageTemplate("publisher/organisation")},
                 {"HomePage", world.address("portal", "/guide")},
                 {"LogoUrl", "icon-lanwan_200x200.jpg"}});
}

QJsonObject personalRecord(const World &world)
{
    const Person person = personOf(world, publisherId());
    return done({{"SubId", person.id},
                 {"Name", person.name()},
                 {"Address", QJsonValue::Null},
                 {"CompanyPhone", person.facts["phone"]},
                 {"Telephone", QJsonValue::Null},
                 {"Description", person.facts["signature"]},
                 {"DetailContent", QJsonValue::Null},
                 {"HomePage", ""},
                 {"LogoUrl", portraitOf(person) + "_200x200.jpg"}});
}

// Whoever the user stands for.
Reply recordBySubId(const Call &call)
{
    return belongsToPerson(call.world) ? personalRecord(call.world) : organisationRecord(call.world);
}

Reply detailPage(const Call &call)
{
    // Type and id are checked as a pair, and a request that fits neither pair gets the 404 below.
    const bool isOrganisation = call.text("type") == "org" && call.text("id") == organisationId();
    const bool isPerson = call.text("type") == "user" && call.text("id") == publisherId();
    if (!isOrganisation && !isPerson) return Reply::error(404, "没有这个发布者");
    const QJsonObject record = isPerson ? personalRecord(call.world) : organisationRecord(call.world);
    // The description is plain text, a person's being his signature, so it is escaped.
    // DetailContent is markup and goes in as it is; a person's is null, which toString turns into
    // an empty string.
    const QString introduction = "<p>" + record["Description"].toString().toHtmlEscaped() + "</p>";
    return plainPage(record["Name"].toString(), introduction + record["DetailContent"].toString());
}

Console::Function ownerIs(const QString &kind)
{
    return [kind](const Order &order) {
        order.world.store.put("app", "owner", kind);
        return u"the app belongs to "_s + (kind == "person" ? "a person" : "an organisation");
    };
}

const Registration publisherServices("publisher", [](Theme &theme) {
    theme.on("GetAppOwnerType", ownerType);
    // These two give the organisation's record even while the app belongs to a person.
    for (const char *name : {"GetOrgForeignInfoById", "GetOrgBaseInfoById"})
        theme.on(name, [](const Call &call) { return organisationRecord(call.world); });
    for (const char *name : {"GetOrgInfoBySubId", "GetOrgInfoNewBySubId"}) theme.on(name, recordBySubId);
    theme.onOpen("wkn:publisher/DetailContent", detailPage);
    theme.command("owner person", "the app belongs to the account 13800000001", ownerIs("person"));
    theme.command("owner organisation", "the app belongs to 澜湾日报社, as at first",
                  ownerIs("organisation"));
});

} // namespace

} // namespace platform
