#pragma once

#include "MarkupReader.h"

// The markup reader as the labels of chat and square use it: one parser for one text. Font, colour and
// outline are its `ink`. Links are the label's affair.
class MarkupParser : public MarkupReader
{
public:
    RichText attrStringFromMarkup(const QString &markup)
    {
        RichTextStyle style = RichTextStyle::label(24);
        style.findsLinks = {};
        return read(markup, style);
    }
    // Undoes the escaping of the text.
    static QString escapedString(const QString &text) { return unescaped(text); }
};
