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

    void setOnlyCatchTouchesOnLinks(bool only) { setProperty("onlyCatchTouchesOnLinks", only); }
};

using HDOHAttributedLabelDelegate = AttributedLabel::Delegate;

// Between a space that counts from the top of the bounds and one that counts from their foot.
inline QRectF HDCGRectFlipped(const QRectF &rect, const QRectF &bounds)
{
    return {{rect.x(), bounds.bottom() - rect.bottom()}, rect.size()};
}

// The box of a run of characters within one line, counted from the foot of the text.
inline QRectF HDCTRunGetTypographicBoundsAsRect(const RichText &text, const RichText::Range &run)
{
    return HDCGRectFlipped(RichTextLayout(text).boxesOf(run).value(0), {{0, 0}, text.size()});
}
