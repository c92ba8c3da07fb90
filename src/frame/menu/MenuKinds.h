#pragma once

#include "ZVMenu.h"

// What an entry of one type looks like and where it leads.
struct MenuKind
{
    enum Place { Anywhere, BarOnly }; // a screen without a way back needs the bar

    // The kind of a type; an entry of any other type is a web page, when it has an address.
    static const MenuKind &of(qint64 type);

    qint64 type;
    const char *glyph;
    void (*open)(const ZVMenu &);
    Place place = Anywhere;
};
