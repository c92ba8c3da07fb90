#pragma once

#include <QJsonArray>

namespace platform {

class World;

// What a phone's guest has collected belongs to the account with which somebody logs in there. The logins are
// records of the behaviour services: the latest come first, and the earlier ones tell who was the phone's
// guest.
void bringGuestCoins(World &world, const QJsonArray &logins, const QJsonArray &earlier);

} // namespace platform
