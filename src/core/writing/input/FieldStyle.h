#pragma once

#include "TextChange.h"

#include <QColor>
#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <core/writing/text/Emoticons.h>
#include <functional>
#include <kit/text/TextMeasurer.h>

// How high a growing field is with a text of some height.
struct FieldHeights
{
    double least = 30, most = 93;
    double padding = 8;     // above and below the text together
    double oneLineUpTo = 0; // a field that would be no higher than this stays at its least

    static FieldHeights ofLines(int least, int most, double pixelSize, double padding);
    double around(double textHeight) const;
};

// What the writer may add to a text, in UTF-16 units. Deletions are always allowed.
struct LengthRule
{
    enum Kind {
        None,
        RefuseFromPosition, // nothing is inserted at that position or behind it
        RefuseOnceLonger,   // nothing is inserted into a text that is longer already
        Cut                 // the same, and a text that grows longer loses its end
    };
    Kind kind = None;
    qsizetype most = 0;

    bool refuses(const QString &text, const TextChange &change) const;
    // How much of the text stays. A character is never split.
    qsizetype kept(const QString &text) const;
};

// All that tells one growing field from another.
struct FieldStyle
{
    Q_GADGET
    QML_VALUE_TYPE(fieldStyle)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(double pixelSize MEMBER pixelSize)
    Q_PROPERTY(bool bold MEMBER bold)
    Q_PROPERTY(bool keepsWords MEMBER keepsWords)
    Q_PROPERTY(bool scrolls MEMBER scrolls)
    Q_PROPERTY(QColor placeholderColor MEMBER placeholderColor)
    Q_PROPERTY(double leftInset MEMBER leftInset)
    Q_PROPERTY(double lineWidth MEMBER lineWidth)
    Q_PROPERTY(double leastHeight READ leastHeight)
    Q_PROPERTY(double padding READ padding)
public:
    enum class Return { BreaksLine, Sends };
    enum class Sendable { NotEmpty, NotOnlySpaces, Always };
    enum class Backspace {
        Character,
        KnownCode,     // behind a code of the tables it takes that code, wherever the caret is
        BracketsAtEnd, // at the end of the text it takes everything from the last "[" to a closing "]"
    };

    QString name = u"text field"_s; // for tests
    double pixelSize = 14;
    bool bold = false;
    bool keepsWords = true;       // whole, where a line ends
    bool scrolls = true;          // under finger and wheel, when it grows no more
    QColor placeholderColor = {}; // with none, the palette's
    double leftInset = 5;
    double lineWidth = 180;
    FieldHeights heights = {};
    // In place of the measured height of a text.
    std::function<double(const QString &text)> textHeight = {};
    LengthRule length = {};
    Return returnKey = Return::Sends;
    Sendable sendable = Sendable::NotEmpty;
    Backspace backspace = Backspace::Character;
    QList<EmoticonTable> emoticons = {};
    // What goes in for three or more units that arrive at once. The length rule looks at what arrived.
    std::function<QString(const QString &text)> pasted = {};

    double leastHeight() const { return heights.least; }
    double padding() const { return heights.padding; }
    double heightOf(const QString &text) const;
    // What a backspace takes that has only taken the character before the caret.
    TextChange widenedBackspace(const QString &text, const TextChange &change) const;
    // What the delete key of a pad takes.
    TextChange deletionAtEnd(const QString &text) const;
};
