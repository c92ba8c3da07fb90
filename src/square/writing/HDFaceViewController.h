#pragma once

#include <core/writing/input/EmoticonPad.h>

// The emoticon panel of the comment bar: the square's 60 emoticons on three pages, each with a delete key.
class HDFaceViewController : public EmoticonPad
{
public:
    explicit HDFaceViewController(QObject *parent = nullptr) : EmoticonPad(padLook(), parent) {}

    static PadStyle padLook()
    {
        return {.tables = {EmoticonTable::faces()},
                .height = 200,
                .deleteKey = {281, 114, 30, 24},
                .dot = QColor(0xaaaaaa),
                .currentDot = QColor(0x2fb344)};
    }

    // Both keys work at the end of this field's text, wherever its caret is.
    void setTextView(GrowingField *field) { serve(field, Insertion::AtEnd); }
    QStringList faceArray() const
    {
        QStringList names;
        for (const Emoticon &emoticon : style().tables.first().all()) names.append(emoticon.name);
        return names;
    }
    // As image tags name them.
    static QString imageFilePath() { return u"HDSquareResources.bundle/"_s; }
    QStringList imageArray() const
    {
        QStringList paths;
        for (const QString &name : faceArray()) paths.append(imageFilePath() + name + u".png"_s);
        return paths;
    }
    void actionSelect(int place) { choose(place); }
    void actionDelete() { pressDelete(); }
    // As a tap on that page's dot.
    void setPage(int page) { Q_EMIT pageWanted(page); }
    void actionPage(int page) { setPage(page); }
};
