#pragma once

#include "PostLayout.h"

// A title, and a band for each entry. Without entries the row has no height.
PostLayout hotRowLayout(const QList<HDCHotData> &entries);
