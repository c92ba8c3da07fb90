#pragma once

#include <QStringList>

namespace platform {

class World;

// The ways to earn coins (`content/tasks.json`), each of them new again every day.
namespace Tasks {

// In the order of the tiles.
QStringList unplayed(const World &world, const QString &userId);
// Until tomorrow the task is nothing new for this user. False when it could not be written.
bool markPlayed(World &world, const QString &userId, const QString &task);

} // namespace Tasks

} // namespace platform
