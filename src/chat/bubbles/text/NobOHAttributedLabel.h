#pragma once

#include <core/writing/text/AttributedLabel.h>

// The label in a bubble. Its emoticons reach below the baseline, as the letters do.
class NobOHAttributedLabel : public AttributedLabel
{
    Q_OBJECT
    QML_ELEMENT
public:
    explicit NobOHAttributedLabel(QQuickItem *parent = nullptr) : AttributedLabel(bubbleStyle(), parent) {}

private:
    static RichTextStyle bubbleStyle()
    {
        RichTextStyle style = RichTextStyle::label(16);
        style.imageDrop = 4;
        return style;
    }
};
