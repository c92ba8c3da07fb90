/*
 * Turns a rich text into the lines of a QTextLayout, answers from them where things stand, and
 * draws them. Setting first writes a second string, the plain text with marks inserted for gaps
 * and isolates, and collects the formats and boxes that go with it; sizeOf and the constructor
 * build it alike, so what is measured is what is drawn. Places therefore count in two ways, and
 * inLines and inPlain translate between them. The text must have its room stored before either is
 * built, and a fitted one needs its size before its lines can be aligned.
 */
#include "RichTextLayout.h"

#include <QFontMetricsF>
#include <QGlyphRun>
#include <QGuiApplication>
#include <QPainter>
#include <QPainterPath>
#include <kit/text/TextCut.h>
#include <ranges>

namespace {

constexpr char16_t isolateBegins = 0x2068, isolateEnds = 0x2069;
constexpr char16_t nothing = 0x200b, ellipsis = u'…';
constexpr int largestImage = 320;

QSizeF roomFor(const RichImage &image)
{
    // Measuring and drawing both come here, so a picture of 500 by -4 takes 320 by 0 in either.
    return QSizeF(qBound(0, image.width, largestImage), qBound(0, image.height, largestImage));
}

bool hasTwoDirections(const QString &text)
{
    return std::ranges::any_of(text.toUcs4(), [](char32_t character) {
        const QChar::Direction direction = QChar::direction(character);
        return direction == QChar::DirR || direction == QChar::DirAL || direction == QChar::DirAN ||
               direction == QChar::DirRLO || direction == QChar::DirRLE;
    });
}

// Without what would end the paragraph, or an isolate that is not the writer's. The length stays.
QString tamed(QString text)
{
    constexpr char16_t firstIsolateControl = 0x2066;
    for (QChar &character : text) {
        if (character >= firstIsolateControl && character <= isolateEnds) character = nothing;
        if (character == u'\t' || (character.direction() == QChar::DirB && character != u'\n'))
            character = u' ';
    }
    return text;
}

QTextCharFormat formatOf(const RichInk &ink)
{
    QTextCharFormat format;
    if (ink.color.isValid()) format.setForeground(ink.color);
    if (!ink.face.isEmpty())
        format.setFontFamilies(QStringList(ink.face) + QGuiApplication::font().families());
    return format;
}

QTextCharFormat formatOf(const RichLink &link, const RichTextStyle &style)
{
    QTextCharFormat format;
    format.setForeground(link.color.value_or(style.linkColor));
    if (link.underlined.value_or(style.underlinesLinks)) format.setFontUnderline(true);
    return format;
}

// A mark may come from a font with higher lines.
QTextCharFormat tinyFormat()
{
    QTextCharFormat format;
    format.setProperty(QTextFormat::FontPixelSize, 1);
    return format;
}

// The lines were broken, and aligned, in a wider room.
void alignWithin(QTextLayout &lines, double width)
{
    const Qt::Alignment alignment = lines.textOption().alignment();
    const double share = alignment & Qt::AlignRight ? 1 : alignment & Qt::AlignHCenter ? 0.5 : 0;
    for (int number = 0; share > 0 && number < lines.lineCount(); ++number) {
        QTextLine line = lines.lineAt(number);
        // A line set in 300 and aligned to the right moves by -200 for a width of 100, a centred
        // one by -100, so both end up within the new width.
        line.setPosition({(width - line.width()) * share, line.y()});
    }
}

QPainterPath outlineOf(const QGlyphRun &glyphs)
{
    QPainterPath path;
    const QRawFont font = glyphs.rawFont();
    // Where no font has a letter, Qt draws a frame with one that has no tables, and dies of asking its name.
    if (font.fontTable("head").isEmpty()) return path;
    if (font.familyName().contains(u"Emoji")) return path; // pictures have none
    const QList<quint32> indexes = glyphs.glyphIndexes();
    const QList<QPointF> positions = glyphs.positions();
    for (qsizetype glyph = 0; glyph < indexes.size(); ++glyph)
        path.addPath(font.pathForGlyph(indexes[glyph]).translated(positions[glyph]));
    return path;
}

// An emoticon is as large as a Chinese character of its font, and stands on the foot of its box.
void drawPicture(QPainter &painter, const QString &picture, const QRectF &box)
{
    constexpr double belowBaseline = 0.08; // ems
    const int pixelSize = qRound(qMin(box.width(), box.height()));
    if (pixelSize <= 0) return;
    QFont font = QGuiApplication::font();
    font.setPixelSize(pixelSize);
    painter.setFont(font);
    const double width = QFontMetricsF(font).horizontalAdvance(picture);
    painter.drawText(QPointF(box.center().x() - width / 2, box.bottom() - belowBaseline * pixelSize),
                     picture);
}

// Goes through a line character by character, from one place towards another, as far as the room reaches.
int placeWithin(double room, const QTextLine &line, QTextBoundaryFinder &characters, int from, int to)
{
    characters.setPosition(from);
    while (from != to) {
        const int next = int(from < to ? characters.toNextBoundary() : characters.toPreviousBoundary());
        room -= qAbs(line.cursorToX(next) - line.cursorToX(from));
        // With letters 10 wide and room for 25, the third leaves -5 and the walk stays behind the
        // second. A finder at the end of its text answers -1.
        if (next < 0 || room < 0) break;
        from = next;
    }
    return from;
}

} // namespace

RichTextLayout::Setting::Setting(const RichText &rich)
    : text(tamed(rich.m_plain)), style{.pixelSize = rich.style().pixelSize,
                                       .wrap = rich.style().wrap,
                                       .alignment = rich.style().alignment}
{
    // Marks go in first, since the places of formats and boxes are moved past them. Shortening
    // comes last, as it lays out the finished text and takes boxes away again.
    addMarks(rich);
    for (const RichText::Run &run : rich.runs()) addFormat(run.range, formatOf(run.ink));
    for (const RichLink &link : rich.links())
        addFormat({link.start, link.length}, formatOf(link, rich.style()));
    // The part that is drawn below the baseline asks for no height: a picture of 20 with a drop of
    // 4 asks for 16.
    const QSizeF belowBaseline(0, rich.style().imageDrop);
    for (const RichImage &image : rich.images())
        style.boxes.append({int(inLines({image.location, 1}).start), roomFor(image) - belowBaseline});
    if (rich.style().overflow == RichTextStyle::Overflow::Wraps)
        emoji.makeRoom(text, style);
    else
        shortenParagraphs(rich.style().overflow, rich.m_room);
}

void RichTextLayout::Setting::shortenParagraphs(RichTextStyle::Overflow overflow, double room)
{
    using enum RichTextStyle::Overflow;
    constexpr double anyWidth = 1e7;
    // No paragraph is meant to break here, so each line below is treated as a whole paragraph.
    const auto whole = TextMeasurer::layOut(text, style, anyWidth);
    // One em is set aside for "…". With a room of 115 and letters of 15, 100 remain: 50 at either
    // end when the middle goes, all at the end when the head goes, all at the beginning when the
    // tail goes.
    const double kept = room - (overflow == Clips ? 0 : style.pixelSize);
    const double head = overflow == ElidesHead ? 0 : overflow == ElidesMiddle ? kept / 2 : kept;
    QTextBoundaryFinder characters = TextCut::finder(whole->text());
    for (int number = 0; number < whole->lineCount(); ++number) {
        const QTextLine line = whole->lineAt(number);
        if (line.naturalTextWidth() <= room) continue;
        const int start = line.textStart(), behind = start + line.textLength();
        // A line break is not hidden, or the paragraph would run into the next.
        const int end = text[behind - 1] == u'\n' ? behind - 1 : behind;
        const int first = placeWithin(head, line, characters, start, end);
        // The second walk comes back from the end with the rest of the kept width, and stops at
        // first at the latest; what lies between the two places is hidden.
        hide({first, placeWithin(kept - head, line, characters, end, first) - first}, overflow != Clips);
    }
}

void RichTextLayout::Setting::hide(const RichText::Range &range, bool elides)
{
    if (range.length == 0) return;
    // As many characters as before, so the places of marks and formats still hold, and so do those
    // of the later paragraphs that whole is still being asked for.
    text.replace(range.start, range.length, QString(range.length, nothing));
    if (elides) text[range.start] = ellipsis;
    // A box left here would still take up width for a picture that shows() now finds gone.
    style.boxes.removeIf([&](const TextMeasurer::Box &box) {
        return box.position >= range.start && box.position < range.end();
    });
}

void RichTextLayout::Setting::addMarks(const RichText &rich)
{
    // Of marks at one place, the end of a stretch comes first and the beginning of the next one last.
    const auto isolated = hasTwoDirections(text) ? rich.m_isolated : QList<RichText::Range>();
    for (const RichText::Range &range : isolated) marks.append({range.end(), isolateEnds});
    for (const RichText::Gap &gap : rich.m_gaps) marks.append({gap.place, RichText::placeholder, gap.width});
    for (const RichText::Range &range : isolated) marks.append({range.start, isolateBegins});
    // The sort has to be stable, as the order of the three loops above decides between marks at
    // one place.
    std::ranges::stable_sort(marks, {}, &Mark::place);

    int inserted = 0;
    for (const Mark &mark : std::as_const(marks)) {
        // Marks already inserted push the later ones on. "abc", isolated and with a gap behind it,
        // has marks at 0, 3 and 3, which go to 0, 4 and 5: the beginning, the end, then the gap.
        const int position = int(mark.place) + inserted++;
        text.insert(position, mark.character);
        if (mark.width > 0) style.boxes.append({position, {mark.width, 0}});
        if (mark.width <= 0) style.formats.append({position, 1, tinyFormat()});
    }
}

void RichTextLayout::Setting::addFormat(const RichText::Range &range, const QTextCharFormat &format)
{
    const RichText::Range set = inLines(range);
    style.formats.append({int(set.start), int(set.length), format});
}

RichText::Range RichTextLayout::Setting::inLines(const RichText::Range &range) const
{
    // Marks at a place stand before its character and count too. In "abc" with marks at 0, 3 and
    // 3, a is at 1 and c at 3.
    const auto moved = [this](qsizetype place) {
        return place + (std::ranges::upper_bound(marks, place, {}, &Mark::place) - marks.begin());
    };
    // The end is taken from the last character, not from the place behind it, or the range would
    // swallow the marks that follow: all of "abc" is 3 from 1, not 5. A range needs at least one
    // character for this.
    return {moved(range.start), moved(range.end() - 1) + 1 - moved(range.start)};
}

qsizetype RichTextLayout::Setting::inPlain(qsizetype position) const
{
    // The mark with the index before sits at its place plus before. In the same "abc", positions 4
    // and 5, the end and the gap, both give 3, the place behind c.
    qsizetype before = 0;
    while (before < marks.size() && marks[before].place + before < position) ++before;
    return position - before;
}

RichTextLayout::RichTextLayout(const RichText &text)
    : m_text(text), m_setting(text),
      m_lines(TextMeasurer::layOut(m_setting.text, m_setting.style, text.m_room))
{
    if (text.style().fitted) alignWithin(*m_lines, text.size().width());
}

QSizeF RichTextLayout::sizeOf(const RichText &text)
{
    const Setting setting(text);
    return TextMeasurer::exactSize(setting.text, setting.style, text.m_room);
}

qsizetype RichTextLayout::firstLineLength() const { return rangeOf(m_lines->lineAt(0)).length; }

// The first that ends below this height; the number of lines when none does.
int RichTextLayout::lineAt(double y) const
{
    const auto numbers = std::views::iota(0, m_lines->lineCount());
    const auto endsAbove = [&](int number) { return m_lines->lineAt(number).rect().bottom() <= y; };
    // Lines with bottoms at 20 and 40 give 1 for a height of 20 and 2 for 45, so callers must
    // expect a number that is no line.
    return int(std::ranges::partition_point(numbers, endsAbove) - numbers.begin());
}

RichText::Range RichTextLayout::rangeOf(const QTextLine &line) const
{
    const qsizetype start = m_setting.inPlain(line.textStart());
    return {start, m_setting.inPlain(line.textStart() + line.textLength()) - start};
}

QList<QGlyphRun> RichTextLayout::glyphsOf(const QTextLine &line, const RichText::Range &range) const
{
    const RichText::Range set = m_setting.inLines(range);
    const int from = qMax(int(set.start), line.textStart());
    const int to = qMin(int(set.end()), line.textStart() + line.textLength());
    return from < to ? line.glyphRuns(from, to - from) : QList<QGlyphRun>();
}

QRectF RichTextLayout::boxIn(const QTextLine &line, const RichText::Range &range) const
{
    QRectF box;
    for (const QGlyphRun &glyphs : glyphsOf(line, range)) box |= glyphs.boundingRect();
    // Across, the box follows the glyphs; up and down it is the line's, so neighbouring stretches
    // have one height. Without glyphs it has no width and lies at 0.
    return {box.x(), line.y(), box.width(), line.height()};
}

QList<QRectF> RichTextLayout::boxesOf(const RichText::Range &range) const
{
    const RichText::Range set = m_setting.inLines(range);
    QList<QRectF> boxes;
    const QTextLine first = m_lines->lineForTextPosition(int(set.start));
    if (!first.isValid()) return boxes;
    for (int number = first.lineNumber(); number < m_lines->lineCount(); ++number) {
        const QTextLine line = m_lines->lineAt(number);
        if (line.textStart() >= set.end()) break;
        boxes << boxIn(line, range);
    }
    return boxes;
}

bool RichTextLayout::shows(const RichImage &image) const
{
    return m_setting.text[m_setting.inLines({image.location, 1}).start] == RichText::placeholder;
}

QRectF RichTextLayout::boxOf(const RichImage &image) const
{
    const QTextLine line = m_lines->lineForTextPosition(int(m_setting.inLines({image.location, 1}).start));
    const QSizeF size = roomFor(image);
    // With a line at 30, an ascent of 16 and a drop of 4, the foot is at 50, and a picture of 20
    // begins at 30.
    const double foot = line.y() + line.ascent() + m_text.style().imageDrop;
    return {{boxIn(line, {image.location, 1}).x(), foot - size.height()}, size};
}

// The line under the finger goes before its neighbours.
std::optional<RichLink> RichTextLayout::linkAt(const QPointF &point) const
{
    for (const double y : {point.y(), point.y() - reach, point.y() + reach})
        if (const auto link = linkIn(lineAt(y), point)) return link;
    return {};
}

std::optional<RichLink> RichTextLayout::linkIn(int lineNumber, const QPointF &point) const
{
    if (lineNumber >= m_lines->lineCount()) return {};
    const QTextLine line = m_lines->lineAt(lineNumber);
    // Checked against the true point even when the line was chosen by a shifted height, so no link
    // is met from farther than reach. Room beside the words does not count.
    if (!line.naturalTextRect().adjusted(0, -reach, 0, reach).contains(point)) return {};
    return m_text.linkAt(m_setting.inPlain(line.xToCursor(point.x(), QTextLine::CursorOnCharacter)));
}

void RichTextLayout::draw(QPainter &painter, double top, double bottom) const
{
    // Pictures stand out above their line, and marks of letters on either side.
    const int last = qMin(lineAt(bottom) + 1, m_lines->lineCount() - 1);
    painter.setPen(m_text.style().color);
    for (int number = qMax(0, lineAt(top) - 1); number <= last; ++number) {
        const QTextLine line = m_lines->lineAt(number);
        drawOutlines(painter, line);
        line.draw(&painter, {});
        m_setting.emoji.draw(painter, line, m_text.style().pixelSize);
        drawImages(painter, line);
    }
}

// Beneath the letters, which so stay sharp. One too fine for the display would only smudge them.
void RichTextLayout::drawOutlines(QPainter &painter, const QTextLine &line) const
{
    constexpr double finest = 1.0 / 3; // of a pixel
    if (!m_setting.emoji.isEmpty()) return;
    const RichText::Range shown = rangeOf(line);
    const auto &runs = m_text.runs();
    auto run =
        std::ranges::partition_point(runs, [&](const auto &any) { return any.range.end() <= shown.start; });
    for (; run != runs.end() && run->range.start < shown.end(); ++run) {
        const double width = qAbs(run->ink.strokeWidth) / 100 * m_text.style().pixelSize;
        // Compared in pixels of the display: 2 hundredths of 15 are 0.3, too fine at a scale of 1
        // but drawn at a scale of 2, as 0.6. Runs without an outline have width 0 and stop here as
        // well.
        if (width * painter.deviceTransform().m11() < finest) continue;
        const QPen pen(run->ink.strokeColor, width);
        for (const QGlyphRun &glyphs : glyphsOf(line, run->range)) painter.strokePath(outlineOf(glyphs), pen);
    }
}

void RichTextLayout::drawImages(QPainter &painter, const QTextLine &line) const
{
    const RichText::Range shown = rangeOf(line);
    const auto &images = m_text.images();
    auto image = std::ranges::lower_bound(images, shown.start, {}, &RichImage::location);
    for (; image != images.end() && image->location < shown.end(); ++image)
        if (shows(*image)) drawPicture(painter, m_text.pictureOf(*image), boxOf(*image));
}
