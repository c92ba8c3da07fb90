#pragma once

#include <QString>

namespace platform {

class World;

// Whether somebody has proved who they are: needed for a withdrawal.
bool isCertified(const World &world, const QString &userId);

} // namespace platform
