#include "PacketRegistry.h"

#include "CCmdPacket.h"

#include <QRandomGenerator>
#include <chrono>
#include <kit/Log.h>
#include <limits>
#include <map>

namespace {

std::map<quint64, CCmdPacket> pack_map;

CCmdPacket *packet(quint64 id, const char *asker = nullptr)
{
    const auto found = pack_map.find(id);
    if (found != pack_map.end()) return &found->second;
    if (asker) qCWarning(moduleLog, "%s not find packetid:%u", asker, quint32(id));
    return nullptr;
}

} // namespace

namespace PacketRegistry {

quint64 newId()
{
    using namespace std::chrono;
    const auto now = duration_cast<microseconds>(system_clock::now().time_since_epoch());
    return quint64(now.count()) +
           quint64(QRandomGenerator::global()->bounded(std::numeric_limits<int>::max()));
}

quint64 CreatePacket()
{
    const quint64 id = newId();
    const auto [place, isNew] = pack_map.try_emplace(id);
    if (!isNew) return 0;
    place->second.PutAttrib("packid", QByteArray::number(quint32(id)));
    return id;
}

quint64 set_packet(QByteArrayView body)
{
    const quint64 id = CreatePacket();
    CCmdPacket *made = packet(id, "set_packet");
    if (made) made->SetData(body);
    return id;
}

bool holds(quint64 id) { return pack_map.contains(id); }

void DestroyPacket(quint64 id)
{
    if (packet(id, "DestroyPacket")) pack_map.erase(id);
}

int SetCommand(quint64 id, const QByteArray &key, const QByteArray &value)
{
    CCmdPacket *found = packet(id, "SetCommand");
    if (found) found->PutAttrib(key, value);
    return found ? 0 : -1;
}

QByteArray GetCommand(quint64 id, const QByteArray &key)
{
    const CCmdPacket *found = packet(id, "GetCommand");
    if (!found) qCWarning(moduleLog, "GetCommand CCmdPacket isNULL, packetid:%u", quint32(id));
    return found ? found->GetAttrib(key) : QByteArray();
}

int SetData(quint64 id, const QByteArray &bytes)
{
    CCmdPacket *found = packet(id);
    if (found) found->PutAttribDT(bytes);
    return found ? 0 : -1;
}

qint64 GetData(quint64 id, QByteArray *bytes)
{
    const CCmdPacket *found = packet(id);
    if (found) *bytes = found->GetAttribDT();
    return found ? found->GetAttribDT().size() : -1;
}

QByteArray get_data_from_packet(quint64 id)
{
    const CCmdPacket *found = packet(id);
    return found ? found->GetData() : QByteArray();
}

} // namespace PacketRegistry
