#pragma once

#include <QString>

namespace platform {

class PushService;
struct World;

// A document in the form in which phones read most of them: a text within two lists, in GB 18030.
QByteArray wrapped(const QString &document);

// The messages that an operator pushes by hand, and what the console says of them.
QString pushAnswer(PushService &push, const World &world, const QString &line);

} // namespace platform
