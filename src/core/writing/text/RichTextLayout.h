#pragma once

#include "EmojiCrowd.h"
#include "RichText.h"

class QPainter;

// A rich text broken into lines: where everything stands, and how it is drawn. It is large beside the text,
// and kept only by who needs it.
class RichTextLayout
{
public:
    // How far above and below its line a finger still meets a link.
    static constexpr double reach = 5;

    explicit RichTextLayout(const RichText &text);
    // By the app's one text measurer, and not rounded.
    static QSizeF sizeOf(const RichText &text);

    const QTextLayout &lines() const { return *m_lines; }
    qsizetype firstLineLength() const;
    // One box for each line that the stretch touches.
    QList<QRectF> boxesOf(const RichText::Range &range) const;
    // Not one that has given way to "…".
    bool shows(const RichImage &image) const;
    QRectF boxOf(const RichImage &image) const;
    std::optional<RichLink> linkAt(const QPointF &point) const;

    // Only the lines between these heights are worked on.
    void draw(QPainter &painter, double top, double bottom) const;

private:
    // A character that the lines have and the plain text has not, before the one at this place.
    struct Mark
    {
        qsizetype place;
        char16_t character;
        double width = 0;
    };
    // What is handed to the measurer.
    struct Setting
    {
        explicit Setting(const RichText &rich);
        void addMarks(const RichText &rich);
        void addFormat(const RichText::Range &range, const QTextCharFormat &format);
        // What does not fit stays in its place, unseen.
        void shortenParagraphs(RichTextStyle::Overflow overflow, double room);
        void hide(const RichText::Range &range, bool elides);
        // From places in the plain text to those in the lines, and back.
        RichText::Range inLines(const RichText::Range &range) const;
        qsizetype inPlain(qsizetype position) const;

        QList<Mark> marks;
        QString text;
        EmojiCrowd emoji;
        TextMeasurer::Style style;
    };

    int lineAt(double y) const;
    RichText::Range rangeOf(const QTextLine &line) const;
    QList<QGlyphRun> glyphsOf(const QTextLine &line, const RichText::Range &range) const;
    QRectF boxIn(const QTextLine &line, const RichText::Range &range) const;
    std::optional<RichLink> linkIn(int lineNumber, const QPointF &point) const;
    void drawOutlines(QPainter &painter, const QTextLine &line) const;
    void drawImages(QPainter &painter, const QTextLine &line) const;

    RichText m_text;
    Setting m_setting;
    std::unique_ptr<QTextLayout> m_lines;
};
