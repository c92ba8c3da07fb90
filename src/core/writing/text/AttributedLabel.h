#pragma once

#include "RichTextView.h"

// The label of chat and square: a parsed text with its emoticons, the links that it finds by itself, and
// those of its owner. One label is filled and fitted in C++; its `content` is then what any label in QML
// draws.
class AttributedLabel : public RichTextView
{
    Q_OBJECT
    QML_ANONYMOUS
    // Without it, a press beside the links does not reach what lies below.
    Q_PROPERTY(bool onlyCatchTouchesOnLinks MEMBER m_onlyCatchTouchesOnLinks)
public:
    struct Delegate
    {
        // Whether the label opens it: a page in the app's browser, a mail address in the system. Without an
        // answer `opensPages` decides.
        std::function<bool(const RichLink &)> shouldFollowLink = {};
        // An invalid colour leaves the style's.
        std::function<QColor(const RichLink &, bool &underlined)> colorForLink = {};
    };
    // Where an emoticon has landed.
    struct Placement
    {
        QString fileName;
        QRectF box;
    };

    explicit AttributedLabel(const RichTextStyle &style, QQuickItem *parent = nullptr);

    // With single line feeds, and without white space at its ends.
    static QString cleaned(const QString &text);

    // Without any link, and as it is drawn.
    RichText attributedText() const;
    RichText attributedTextWithLinks() const { return content(); }

    // These four drop the custom links. A parsed text brings its images and its font's size.
    void setText(const QString &text);
    void setAttributedText(const RichText &text);
    void setAttString(const RichText &text) { setAttributedText(text); }
    // Back to the text of `setText`.
    void resetAttributedText();

    void setFont(double pixelSize);
    void setTextColor(const QColor &color);
    void setTextAlignment(Qt::Alignment alignment);
    void setLineBreakMode(TextMeasurer::Wrap wrap, RichTextStyle::Overflow overflow = {});
    // A sharp one; none without a colour.
    void setShadow(const QColor &color, const QPointF &offset = {0, -1});
    // While the label is highlighted, all its text has that colour, if it was given one.
    void setHighlighted(bool highlighted);
    void setHighlightedTextColor(const QColor &color);
    void setCenterVertically(bool centers);
    void setExtendBottomToFit(bool extends);

    void setDelegate(const Delegate &delegate);
    void setLinkColor(const QColor &color);
    void setHighlightedLinkColor(const QColor &color);
    void setUnderlineLinks(bool underlines);
    void setAutomaticallyAddLinksForType(RichLink::Kinds kinds);
    // A link that the label has found goes before a custom one, and among those the first. One that does not
    // lie within the text is left out.
    void addCustomLink(RichLink link);
    // Each over the first place where the text reads so; none where it does not. Only an address of http or
    // https leads anywhere.
    void addCustomLinks(QStringList matches);
    void removeAllCustomLinks();
    std::optional<RichLink> linkAtCharacterIndex(qsizetype index) const { return content().linkAt(index); }

    QSizeF sizeThatFits(double width) const { return content().measure(width).size(); }
    // Breaks the lines in a room of this width, and takes their size.
    void sizeToFit(double width);
    // The room of the lines.
    QRectF drawingRect() const;
    QList<Placement> imageInfoArr() { return attachImagesWithFrame(layout(), content().images()); }
    QList<Placement> attachImagesWithFrame(const RichTextLayout &frame, const QList<RichImage> &images) const;
    // The lines are made anew when they are next needed.
    void resetTextFrame() { leftSight(); }
    void setNeedsDisplay() { repaint(); }

    // Onto a clear ground; only the lines within the rectangle.
    void drawTextInRect(QPainter &painter, const QRectF &rect);
    void drawActiveLinkHighlightForRect(QPainter &painter, const QRectF &drawingRect);

protected:
    void paint(QPainter &painter, double top, double bottom) override;
    double textTop() const override { return drawingRect().top(); }
    void follow(const RichLink &link) override;
    void mousePressEvent(QMouseEvent *event) override;

private:
    void restyle(const std::function<void(RichTextStyle &)> &change);
    // The lines are broken anew, once the label has a size.
    void rewrite(const std::function<void(RichText &)> &change);
    void dress(RichLink &link) const;
    void drawLines(QPainter &painter, const RichTextLayout &lines, const QRectF &rect,
                   const QPointF &offset = {});

    Delegate m_delegate;
    QString m_text;
    QColor m_shadowColor, m_highlightedTextColor;
    QPointF m_shadowOffset;
    bool m_highlighted = false;
    std::optional<double> m_room;
    bool m_onlyCatchTouchesOnLinks = true;
    bool m_centersVertically = false;
    bool m_extendsBottom = false;
};
