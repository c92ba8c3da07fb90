#pragma once

#include <profile/table/GroupedTable.h>

// The look that both forms of 我的 share.
inline TableStyle moreTableStyle()
{
    return {.rowHeight = 39,
            .headerHeight = 12,
            .footerHeight = 3,
            .detailColor = QColor(0x232323),
            .rowColor = QColor(0xf5f5f5)};
}
