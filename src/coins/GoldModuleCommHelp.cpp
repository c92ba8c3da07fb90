/*
 * Compares the colour with styles 2, 3 and 4 in turn; one that matches none gives 1.
 */
#include "GoldModuleCommHelp.h"

#include <core/state/UserControl.h>

int GoldModuleCommHelp::faceStyle() const
{
    constexpr int red = 1;
    for (const auto &[style, plain] : {std::pair{2, Qt::green}, {3, Qt::blue}, {4, Qt::black}})
        if (m_color == plain || m_color == UserControl::colorOfTheme(style)) return style;
    return red;
}
