#pragma once

#include "Part.h"

// The kinds of pages, by a column's "OrderStatus". Every other number means a list.
namespace ColumnLayout {

enum { PhotoSets = 2, Cards = 3, Link = 4 };

// Photo sets and cards have service functions of their own.
inline bool isPictorial(const Part &column)
{
    return column.orderStatus == PhotoSets || column.orderStatus == Cards;
}

inline bool isLink(const Part &column) { return column.orderStatus == Link; }

} // namespace ColumnLayout
