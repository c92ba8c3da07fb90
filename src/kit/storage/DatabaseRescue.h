#pragma once

class QString;

// Moves a closed database out of the way, to where its owner may still want to rescue something. Those that
// were set aside earlier stay. False when it cannot be moved.
bool setDatabaseAside(const QString &path);
