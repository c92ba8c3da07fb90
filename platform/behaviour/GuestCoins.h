#pragma once

#include <QJsonArray>

namespace platform {

class World;

// What a phone's guest has collected belongs to the account with which somebody logs in there. The login is a
// record of the behaviour services, and the records kept so far tell who was the phone's guest.
void bringGuestCoins(World &world, const QJsonValue &login, const QJsonArray &kept);

} // namespace platform
