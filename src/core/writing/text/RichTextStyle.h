#pragma once

#include "Emoticons.h"
#include "RichLink.h"

#include <kit/text/TextMeasurer.h>

// How a rich text looks and what it finds in people's words. Left as it is, it is that of comments.
struct RichTextStyle
{
    // What becomes of a paragraph that is wider than its room: it takes more lines, loses its end, or shows
    // "…" in the place of its beginning, its end or its middle.
    enum class Overflow { Wraps, Clips, ElidesHead, ElidesTail, ElidesMiddle };

    // The labels of chat and square: black, with every kind of link blue and underlined, as large as their
    // words, with the sixty faces.
    static RichTextStyle label(double pixelSize)
    {
        return {.pixelSize = pixelSize,
                .color = Qt::black,
                .linkColor = Qt::blue,
                .underlinesLinks = true,
                .findsLinks = RichLink::Web | RichLink::Mail | RichLink::Telephone,
                .emoticons = {EmoticonTable::faces()},
                .wrap = TextMeasurer::Wrap::Words,
                .fitted = true};
    }
    bool operator==(const RichTextStyle &) const = default;

    double pixelSize = 15;
    QColor color{0x63, 0x63, 0x63};
    QColor nameColor{0x42, 0x8a, 0xd1};
    QColor linkColor{0x42, 0x8a, 0xd1};
    QColor highlight{102, 102, 102, 77}; // behind the link under the finger
    bool underlinesLinks = false;
    RichLink::Kinds findsLinks = RichLink::Web;

    QList<EmoticonTable> emoticons = EmoticonTable::forComments();
    int emoticonSize = 0; // with none, an emoticon is a character among the others
    double imageDrop = 0; // how far below the baseline pictures are drawn

    TextMeasurer::Wrap wrap = TextMeasurer::Wrap::Prose;
    Overflow overflow = Overflow::Wraps;
    Qt::Alignment alignment = Qt::AlignLeft;
    // Not as wide as its room, but as its longest line: the next whole number above, and so in height.
    bool fitted = false;
    // A preview: line breaks are blanks, and what does not fit gives way to "…".
    bool oneLine = false;
};
