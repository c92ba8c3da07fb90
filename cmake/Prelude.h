#pragma once

// Every C++ file of the project begins with this one: texts are written u"…"_s everywhere.
#include <QString>

using namespace Qt::StringLiterals;
