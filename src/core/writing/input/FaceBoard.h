/*
 * Fits the shared emoticon pad to this bar through a style alone; its methods pass calls on to the
 * base, and it keeps no state of its own.
 */
#pragma once

#include "EmoticonPad.h"

// The comment bar's pad: pages of 28, with tabs for the recent emoticons and for each table.
class FaceBoard : public EmoticonPad
{
public:
    // The heights build on each other: pages down to 190, dots around 195, tabs from 210 to 240,
    // which is the whole height.
    explicit FaceBoard(const QList<EmoticonTable> &tables, QObject *parent = nullptr)
        : EmoticonPad({.tables = tables,
                       .height = 240,
                       .pagesHeight = 190,
                       .onPage = 28,
                       .firstKey = {6, 8, 30, 30},
                       .step = {44, 44},
                       .lastPage = PadStyle::LastPage::NeverFull,
                       .dotsMiddle = 195,
                       .tabs = {0, 210, 320, 30},
                       .recentsFile = u"expressionLiShi.plist"_s},
                      parent)
    {
    }

    int numb() const { return set(); }
    void emjButAction(int set) { showSet(set); }
    void faceButton(int place) { choose(place); }
    void backFace() { pressDelete(); }
};
