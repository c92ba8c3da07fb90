#pragma once

#include <QMap>
#include <QTextLine>
#include <kit/text/TextMeasurer.h>

class QPainter;

// The emoji of a text that has many. Qt decodes an emoji's picture anew for each of its places, and takes
// a tenth of a millisecond for it: here each has its room beforehand, and is drawn only when its line is.
class EmojiCrowd
{
public:
    // Puts an unseen character with a box in the place of each. A text with fewer stays as it is.
    void makeRoom(QString &text, TextMeasurer::Style &style);

    bool isEmpty() const { return m_emoji.isEmpty(); }
    void draw(QPainter &painter, const QTextLine &line, double pixelSize) const;

private:
    void putBoxes(QString &text, TextMeasurer::Style &style) const;

    QMap<int, QString> m_emoji; // by their places
};
