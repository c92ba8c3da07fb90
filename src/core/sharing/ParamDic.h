#pragma once

#include <QHash>
#include <QString>

// The query of an address that a page sent, key by key. Nothing is percent-decoded, and the later of two
// equal keys holds. A value may contain one "="; one with more ends before the first.
QHash<QString, QString> paramDic(const QString &address);
