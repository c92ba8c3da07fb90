/*
 * Takes in what apps report about devices, logins, crashes, places and visited pages, and lists it
 * on the console. Each upload passes through a handler made by recorder, which unpacks it, appends
 * its records to one stored list and lets login records bring guest coins. The console commands
 * read the same list and turn entries into lines by a table of kinds. A kind given in
 * kindOfSession or at registration needs a row in that table to show its details.
 */
#include "platform/accounts/Accounts.h"
#include "platform/behaviour/GuestCoins.h"
#include "platform/behaviour/Unpacking.h"
#include "platform/server/Theme.h"

#include <algorithm>

namespace platform {

namespace {

constexpr qsizetype keptOfAKind = 300, listedRecords = 30;
const QString behaviourTable = "behaviour";

// The order of the checks decides: a crash may carry UserInfo as well, and lineOf reads it there,
// so it has to be recognised before a login. What fits nothing else is "app".
QString kindOfSession(const QJsonValue &session)
{
    if (session["SessionType"].toInt() == 1) return "crash";
    if (session["UserInfo"].isObject()) return "login";
    return session["EquipmentInfo"].isObject() ? "device" : "app";
}

// One list in the order of arrival, in which no kind crowds out another.
void keepRecords(Store &store, const QJsonArray &arrived, const QString &kind)
{
    QJsonArray all = store.list(behaviourTable, "records");
    for (const QJsonValue record : arrived)
        all += QJsonObject{{"kind", kind.isEmpty() ? kindOfSession(record) : kind}, {"record", record}};
    // Holds how many entries of each kind are still to come, counted over old and new records
    // together.
    QHash<QString, qsizetype> surplus;
    for (const QJsonValue entry : std::as_const(all)) ++surplus[entry["kind"].toString()];
    QJsonArray kept;
    // Drops the oldest of a kind that has too many. With 302 visits the counter reads 302 and 301
    // for the first two, which go, and 300 for the third, which stays with all later ones.
    for (const QJsonValue entry : std::as_const(all))
        if (surplus[entry["kind"].toString()]-- <= keptOfAKind) kept += entry;
    store.put(behaviourTable, "records", kept);
}

// Without a kind, each record tells its own.
Services::Function recorder(const QString &key, const QString &head, const QString &kind = {})
{
    // The handler copies key, head and kind, because it outlives this call.
    return [=](const Call &call) -> Reply {
        const Unpacked upload = Unpacked::from(call.request.body, key, head);
        // A faulty upload is refused before anything is stored.
        if (!upload.fault.isEmpty()) return Reply::error(400, upload.fault);
        // Stored before the coins are handled, so that the list passed to bringGuestCoins already
        // contains the records of this upload.
        keepRecords(call.world.store, upload.records, kind);
        for (const QJsonValue record : upload.records)
            if (kind.isEmpty() && kindOfSession(record) == "login")
                bringGuestCoins(call.world, record, call.world.store.list(behaviourTable, "records"));
        return done();
    };
}

Reply frequencies(const Call &call)
{
    return QJsonObject{{"InterfaceFrequency", 200},
                       {"LocationRecordTime", call.world.store.value(behaviourTable, "hours").toInt(1)},
                       {"LoginFrequency", 5}};
}

// Which part of a record tells of its kind, and which of that part's members are shown.
struct RecordLine
{
    // Empty if the members stand in the record itself.
    QString part;
    QString time;
    // Each "%@" gives way to the member at the same position in the list.
    QString pattern;
    QStringList members;
};

QString lineOf(const World &world, const QJsonValue &entry)
{
    static const QHash<QString, RecordLine> lines{
        {"device",
         {"EquipmentInfo",
          "RecodeTime",
          "%@ %@, %@, %@",
          {"EquipmentOS", "EquipmentOSVersion", "EquipmentModels", "EquipmentScreenResolution"}}},
        {"app", {"AppInfo", "RecodeTime", "version %@", {"AppVersion"}}},
        {"login", {"UserInfo", "RecodeTime", "type %@, %@", {"UserType", "NetType"}}},
        {"crash", {"UserInfo", "RecodeTime", {}, {}}},
        {"place", {{}, "LocalTime", "%@, %@", {"Latitude", "Longitude"}}},
        {"visit", {{}, "InterfaceOutTime", "%@", {"InterfaceName"}}}};
    const QString kind = entry["kind"].toString();
    // An unknown kind gets an empty row, so its line shows little more than the kind.
    const RecordLine line = lines.value(kind);
    const QJsonValue part = line.part.isEmpty() ? entry["record"] : entry["record"][line.part];
    // Only crashes are expected to fill this: the message up to its first " (" at a line's end,
    // with blanks joined, cut to 80 characters.
    QString rest = entry["record"]["ErrorMsg"].toString().section(" (\n", 0, 0).simplified().left(80);
    // The pattern "version %@" splits into "version " and an empty piece. Each piece is followed
    // by its member, and the last piece has none left, so it adds nothing. Members show only if
    // they are JSON strings; a number would come out empty.
    const QStringList pieces = line.pattern.split("%@");
    for (qsizetype place = 0; place < pieces.size(); ++place)
        rest += pieces[place] + part[line.members.value(place)].toString();
    const QString user = part["UserId"].toString();
    // Kind and name are padded to form columns, and the time is cut to 19 characters, enough for
    // date and time to the second.
    return u"%1 %2  %3 %4"_s.arg(
        kind.leftJustified(6), part[line.time].toString().left(19),
        (user.isEmpty() ? "-" : world.the<Accounts>().nameOf(user)).leftJustified(14), rest);
}

Console::Answer lastRecords(const Order &order)
{
    QStringList lines;
    const QJsonArray all = order.world.store.list(behaviourTable, "records");
    // Starts 30 entries before the end: at 70 of 100. With fewer than 30 the difference is
    // negative, and the maximum makes it start at 0.
    for (qsizetype place = std::max<qsizetype>(0, all.size() - listedRecords); place < all.size(); ++place)
        lines << lineOf(order.world, all.at(place));
    return lines.isEmpty() ? "nothing has been recorded" : lines.join('\n');
}

Console::Answer crashMessages(const Order &order)
{
    QStringList lines;
    // Goes through the whole list rather than its last 30 entries, and puts the uncut message
    // under each short line.
    for (const QJsonValue entry : order.world.store.list(behaviourTable, "records"))
        if (entry["kind"] == "crash")
            lines << lineOf(order.world, entry) << entry["record"]["ErrorMsg"].toString();
    return lines.isEmpty() ? "no crash has been recorded" : lines.join('\n');
}

Console::Answer setHours(const Order &order)
{
    const auto hours = order.number(0, 0, 10'000);
    // Without a number from 0 to 10000 the stored hours stay as they are.
    if (!hours) return {};
    order.world.store.put(behaviourTable, "hours", *hours);
    return u"from their next start on, apps send their places every %1 hours"_s.arg(*hours);
}

const Registration behaviourServices("behaviour", [](Theme &theme) {
    theme.onOpen("GetBehaviourFrequencyNew", frequencies);
    // The only recorder without a kind: its uploads mix devices, apps, logins and crashes, so each
    // record is sorted by its content. The first two texts must match what the apps send, odd
    // spelling included.
    theme.onOpen("RecordUserLogin", recorder("behaviourSessions", "BehaviourSessionDTO"));
    theme.onOpen("RecordUserLocationNew", recorder("behaviourLoations", "BehaviourLocationDTO", "place"));
    theme.onOpen("RecordUserBehaviour", recorder("behaviourOperates", "BehaviourOperateDTO", "visit"));
    theme.command("behaviour", "the last devices, versions, logins, places and crashes that apps have told",
                  lastRecords);
    theme.command("behaviour crashes", "the messages of the crashes, whole", crashMessages);
    theme.command("behaviour hours NUMBER", "the hours between two uploads of an app's places", setHours);
});

} // namespace

} // namespace platform
