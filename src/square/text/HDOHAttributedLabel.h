#pragma once

#include <core/writing/text/AttributedLabel.h>

// The square's label. In QML: `HDOHAttributedLabel { content: … }` with a text of SquareText. Left to itself
// it opens a tapped page or mail address; SquareLabel.qml leaves that to its owner.
class HDOHAttributedLabel : public AttributedLabel
{
    Q_OBJECT
    QML_ELEMENT
public:
    explicit HDOHAttributedLabel(QQuickItem *parent = nullptr)
        : AttributedLabel(RichTextStyle::label(14), parent)
    {
    }
};
