#pragma once

#include <QString>

namespace platform {

class Platform;
struct World;

// Runs one line that an operator typed and says what came of it.
QString consoleAnswer(Platform &platform, World &world, const QString &line);

} // namespace platform
