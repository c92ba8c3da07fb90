#pragma once

#include "RichTextStyle.h"

#include <functional>

// With what a stretch of text is written, where that is not the style's.
struct RichInk
{
    bool operator==(const RichInk &) const = default;

    QColor color = {};
    QString face = {};
    QColor strokeColor = {};
    float strokeWidth = 0; // of an outline, in hundredths of the font's size; its sign does not count
};

// A picture that stands on the baseline, in the place of one character.
struct RichImage
{
    bool operator==(const RichImage &) const = default;

    int width = 0, height = 0;
    // An emoticon of the style, by its name: "express_7", "Faces/express_7.png". No file is ever read, and
    // any other name leaves the room empty.
    QString fileName = {};
    qsizetype location = 0;
};

// A text as readers see it: codes of emoticons are pictures, addresses are links, names are coloured, and
// everything else stands as it was written. It runs from left to right, and no name or passage can turn its
// neighbours round. RichTextView draws the very lines that are measured here. Places count in plain().
class RichText
{
    Q_GADGET
    QML_VALUE_TYPE(richText)
    Q_PROPERTY(QString plain READ plain)
public:
    struct Range
    {
        bool operator==(const Range &) const = default;
        qsizetype end() const { return start + length; }

        qsizetype start = 0, length = 0;
    };
    struct Run
    {
        bool operator==(const Run &) const = default;

        Range range;
        RichInk ink;
    };
    static constexpr char16_t placeholder = u'－';

    RichText() = default;
    explicit RichText(const RichTextStyle &style) : m_style(style) {}
    bool operator==(const RichText &) const = default;

    // What somebody wrote. No markup is read, and the end of a very long text is left out.
    RichText &add(const QString &written);
    // In the colour of names, with so many points of room behind it.
    RichText &addName(const QString &name, double roomBehind = 0);
    // Just as it is.
    RichText &append(const QString &text, const RichInk &ink = {});
    RichText &addImage(RichImage image);

    // Links of the style's kinds are looked for here.
    RichText &findLinksIn(const Range &range);
    // The direction of this stretch is its own affair. Stretches lie beside or within each other.
    RichText &isolate(const Range &range);
    // One that does not lie within the text is left out.
    RichText &addLink(const RichLink &link);
    RichText &removeAddedLinks();
    // Lets the owner change each link, found or added: its colour, its underline.
    RichText &dressLinks(const std::function<void(RichLink &)> &dress);

    // Links are found anew.
    RichText &setStyle(const RichTextStyle &style);
    // These two hold for the whole text, whatever its inks said.
    RichText &setFont(double pixelSize);
    RichText &setColor(const QColor &color);

    // The last step: how large it is in a room of this width.
    RichText &measure(double width);

    QString plain() const { return m_plain; }
    // With emoticons in the place of their placeholders, and without blanks around it.
    QString spoken() const;
    const RichTextStyle &style() const { return m_style; }
    const QList<Run> &runs() const { return m_runs; }
    const QList<RichImage> &images() const { return m_images; }
    // The character that shows it; a null text for a picture that the app does not have.
    QString pictureOf(const RichImage &image) const;
    // Those that were found, then the added ones in their order.
    QList<RichLink> links() const { return m_foundLinks + m_addedLinks; }
    // The first of them that holds this character.
    std::optional<RichLink> linkAt(qsizetype place) const;
    QSizeF size() const { return m_size; }
    double height() const { return m_size.height(); }

private:
    friend class RichTextLayout;
    struct Gap
    {
        bool operator==(const Gap &) const = default;

        qsizetype place = 0;
        double width = 0;
    };

    Range since(qsizetype start) const { return {start, m_plain.size() - start}; }
    void keepToOneLine();
    void truncate(qsizetype length);

    RichTextStyle m_style;
    QString m_plain;
    QList<Run> m_runs;
    QList<RichImage> m_images;
    QList<Gap> m_gaps;
    QList<Range> m_isolated, m_searched;
    QList<RichLink> m_foundLinks, m_addedLinks;
    double m_room = 0;
    QSizeF m_size{0, 0};
};
