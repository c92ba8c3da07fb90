#pragma once

#include "RichText.h"

// Reads the small markup of chat and square: <font color='…' strokeColor='…' face='…'> sets the ink of all
// that follows, <img src='…' width='…' height='…'> is a picture, and every other tag is dropped. Colours are
// those of a fixed table, pictures the emoticons of the style. People's words are escaped before they meet
// it.
class MarkupReader
{
public:
    // "<" as "&lt" and ">" as "&gt", and back. An "&" stays as it is.
    static QString escaped(const QString &text);
    static QString unescaped(const QString &text);

    // The text ends with a blank of its own, and is yet to be measured. The ink and the images go on from one
    // reading to the next.
    RichText read(const QString &markup, const RichTextStyle &style = RichTextStyle::label(24));

    RichInk ink{.color = Qt::black, .face = u"ArialMT"_s, .strokeColor = Qt::white};
    QList<RichImage> images;

private:
    void readFont(const QString &tag);
};
