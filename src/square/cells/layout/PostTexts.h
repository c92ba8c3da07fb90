#pragma once

#include <square/cells/PostRow.h>

// What a post's pieces read, whatever its record holds.
namespace PostTexts {

// Nothing for a blank text, and so never "(null)".
QString shown(const QString &text);
// For a label: without line breaks, and no longer than could ever be seen.
QString oneLine(const QString &text);
// The same for a name, with "佚名" for none.
QString name(const QString &name);
// The post's own text, or that of its link.
QString written(const PostRow &row);
// What a tap on the link box opens: a link without an address has its title for one.
QString linkAddress(const HDNoticeMain &post);

// Of a label's text in one line, at most the room.
double width(const QString &text, int pixelSize, double room, bool bold = false);

} // namespace PostTexts
