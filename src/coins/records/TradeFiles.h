#pragma once

#include <QJsonArray>

// The trades that were last seen at each place of the list of months, for the time without a network. They
// belong to one user: nobody else reads them.
namespace TradeFiles {

QJsonArray read(int section);
void write(int section, const QJsonArray &trades);

// From now on they are deleted as soon as their user leaves.
void followUser();

} // namespace TradeFiles
