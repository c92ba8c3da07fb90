/*
 * Checks how square texts are stored, built into rich text, laid out, drawn and tapped. Most cases
 * build a RichText with SquareText, or fill an HDOHAttributedLabel, and then read back its plain
 * text, links, picture boxes or painted pixels. Positions within a text are UTF-16 units of its
 * plain text, where a shown emoticon takes up one unit. Geometry is in points, so pictures drawn
 * at a higher scale are converted back before they are compared. The last case works through a
 * live QML label with real mouse events.
 */
#include "Sample.h"
#include "TestMain.h"

#include <QPainter>
#include <kit/device/OutsideApps.h>
#include <square/text/HDCustomMethod.h>
#include <square/text/HDFacePlist.h>
#include <square/text/SquareText.h>

namespace {

// The words must occur in the text: indexOf would otherwise give -1, and first() needs at least
// one box. Of repeated words the first occurrence counts, and of words that wrap only the first
// box.
QPoint middleOf(const RichText &text, const QString &words)
{
    return RichTextLayout(text)
        .boxesOf({text.plain().indexOf(words), words.size()})
        .first()
        .center()
        .toPoint();
}

QImage drawn(const RichText &text, double scale)
{
    // The image is sized in device pixels, and the pixel ratio set next lets the painter go on
    // working in points. A text of 100 by 20 points at scale 2 gives 200 by 40 pixels.
    QImage image((text.size() * scale).toSize(), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(scale);
    // A new QImage holds uninitialised memory, so without this fill the comparisons and the search
    // for ink would read chance pixels.
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    RichTextLayout(text).draw(painter, 0, text.height());
    return image;
}

// In points.
QRectF inkOf(const QImage &image)
{
    QRect ink;
    // Grows the rectangle by each pixel that is more than half opaque, so faint antialiased edges
    // do not count as ink. With no such pixel the result stays empty at the origin.
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (qAlpha(image.pixel(x, y)) > 127) ink |= QRect(x, y, 1, 1);
    const double scale = image.devicePixelRatio();
    // Built from the corner and the size, because QRect::bottomRight() lies one pixel inside the
    // true edge. At scale 2, ink over pixels 4 to 27 becomes 2 points of offset and 12 of length.
    return {QPointF(ink.topLeft()) / scale, QSizeF(ink.size()) / scale};
}

} // namespace

// The square's texts: codes, cuts, names and links, and the label that shows them.
class TestSquareText : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void codesGoToAndFro();
    void textsShowAsTyped_data();
    void textsShowAsTyped();
    void faceFillsItsPlaceDownToTheBaseline();
    void outlineNeverSmudgesTheLetters();
    void tableOfEmoticonsCanBeReplaced();
    void longTextsAreCut();
    void namesAreLinks();
    void linksLeadToPagesMailAndCalls();
    void labelFollowsItsSettings();
    void labelShortensItsParagraphs();
    void labelHasAShadowAndAHighlightedColour();
    void labelTellsOfLinksAndLongPresses();
};

void TestSquareText::codesGoToAndFro()
{
    const HDFacePlist &faces = HDFacePlist::sharedInstance();
    // Stray brackets and the unknown name 甲 must survive both ways. The first [微笑] follows an open
    // "[a", so it is not taken for a name and stays as typed; the second one becomes express_1.
    // Turning the stored text back therefore gives the typed one exactly.
    const QString typed = "][大笑]好[甲][][a[微笑][微笑][",
                  stored = "][express_2]好[甲][][a[微笑][express_1][";
    QCOMPARE(faces.formatMsgText(typed), stored);
    QCOMPARE(faces.formatMsgTextToImageName(stored), typed);
    // Unknown names come back in brackets too, in both directions, so callers get a usable piece
    // of text either way.
    QCOMPARE(faces.getImageNameWithFileName("express_2") + faces.getImageNameWithFileName("x"), "[大笑][x]");
    QCOMPARE(faces.getFileNameWithImageName("大笑") + faces.getFileNameWithImageName("甲"),
             "[express_2][甲]");
}

void TestSquareText::textsShowAsTyped_data()
{
    QTest::addColumn<QString>("written");
    QTest::addColumn<QString>("shown");
    // Blanks around the text go, \r\n becomes \n, and the shown text ends in one space, which the
    // other rows expect even where none was written.
    QTest::newRow("brackets") << " x<y\r\n好 \n"
                              << "x<y\n好 ";
    QTest::newRow("tag") << "<img src='../../a.png'>"
                         << "<img src='../../a.png'> ";
    QTest::newRow("twice") << "[express_7]和[express_7]"
                           << "－和－ ";
    // Neither a number outside the table nor a typed name is turned into a picture: posts are read
    // in the stored form, [express_2], not as [大笑].
    QTest::newRow("unknown") << "[express_61][大笑]"
                             << "[express_61][大笑] ";
    // A code directly followed by a second closing bracket stays text, and the search still finds
    // the next code after it.
    QTest::newRow("stray bracket") << "[express_7]] [express_7]"
                                   << "[express_7]] － ";
}

void TestSquareText::textsShowAsTyped()
{
    QFETCH(QString, written);
    const RichText text = SquareText::post(written);
    QTEST(text.plain(), "shown");
    // Rows without emoticons have no images and pass through this loop untouched; their check is
    // the comparison above.
    for (const RichImage &image : text.images())
        QVERIFY(image.width == 16 && !text.pictureOf(image).isEmpty());
}

void TestSquareText::faceFillsItsPlaceDownToTheBaseline()
{
    const RichText text = SquareText::post("[express_1]");
    const QRectF place = RichTextLayout(text).boxOf(text.images().first());
    for (const double scale : {1.0, 1.5, 2.0}) {
        const QRectF face = inkOf(drawn(text, scale));
        // Ink is found in whole pixels, which at scale 1 are a full point, hence the 1.5 points of
        // slack below the place. The other two conditions demand that the face reaches the bottom
        // edge and is not drawn too small.
        QVERIFY2(place.adjusted(0, 0, 0, 1.5).contains(face) && face.bottom() >= place.bottom() &&
                     face.height() >= 12.5,
                 qPrintable(QDebug::toString(face)));
    }
}

void TestSquareText::outlineNeverSmudgesTheLetters()
{
    const RichText outlined = SquareText::post("青菜还没醒");
    // The same style, characters and width of 250 give the same layout, so the two pictures can
    // differ only in how the letters are painted. They must match at scale 1 and differ at scale
    // 2.
    const RichText plain = RichText(outlined.style()).append(outlined.plain()).measure(250);
    QCOMPARE(drawn(outlined, 1), drawn(plain, 1));
    QVERIFY(drawn(outlined, 2) != drawn(plain, 2));
}

void TestSquareText::tableOfEmoticonsCanBeReplaced()
{
    // The table is shared by the whole program, and a failing QCOMPARE returns at once, so the
    // guard puts it back on every way out. Its capture takes the usual table before the next line
    // replaces it.
    const auto restore =
        qScopeGuard([usual = HDCustomMethod::emojiDic()] { HDCustomMethod::setEmojiDic(usual); });
    HDCustomMethod::setEmojiDic({{"[笑]", "express_2.png"}});
    // The keys of the new table decide what counts as a code. [express_2] is only the name of a
    // picture file here and stays text.
    QCOMPARE(SquareText::post("[笑][express_2]").spoken(), "😄[express_2]");
}

void TestSquareText::longTextsAreCut()
{
    const auto letters = [](int count) { return QString(count, u'字'); };
    QCOMPARE(SquareText::dealString(letters(140)), letters(140));
    // The limit is 140 units, and the three dots come on top of it.
    QCOMPARE(SquareText::dealString(letters(141)), letters(140) + "...");
    // The cut would fall inside the code, whose bracket is unit 140. The code is kept whole, so
    // the result is longer than the limit.
    QCOMPARE(SquareText::dealString(letters(139) + "[express_12]好"), letters(139) + "[express_12]...");
    // A closing bracket with no opening one does not move the cut.
    QCOMPARE(SquareText::dealString(letters(152) + "]"), letters(140) + "...");
    // The emoji is a surrogate pair in units 140 and 141. Cutting between them would leave half a
    // character, so the whole emoji goes.
    QCOMPARE(SquareText::dealString(letters(139) + "😀"), letters(139) + "...");

    // Where nothing is cut for a list, the end of an endless text is left out; a link that it goes through
    // leads where the whole one does.
    const QString page = "http://a.example/" + QString(100, 'a');
    // The page is 117 units long and starts after 2,450 letters and a space, so it covers units
    // 2451 to 2567.
    const QString endless = letters(2'450) + ' ' + page + ' ' + QString("[express_1]\n").repeated(100'000);
    for (const RichText &text : {SquareText::post(endless), SquareText::comment("阿树", endless, "user-1")}) {
        QVERIFY(text.plain().size() < 3'010 && text.plain().contains("..."));
        QCOMPARE(text.linkAt(text.plain().indexOf("http")).value().address, page);
    }
}

void TestSquareText::namesAreLinks()
{
    const RichText line = SquareText::comment("阿<树", "看 http://a.example", "user-1");
    // The link of a three-letter name is four long, as it takes in the character after the name.
    // Index 3 is thus its last and index 4 is outside.
    QCOMPARE(line.linkAt(3), RichLink({RichLink::Name, 0, 4, "user-1"}));
    QVERIFY(!line.linkAt(4));
    QVERIFY(line.style().linkColor == SquareText::nameBlue && !line.style().underlinesLinks);
    QVERIFY(SquareText::post("看 http://a.example").style().underlinesLinks);

    HDOHAttributedLabel label;
    // The braces give the place and length of the reply word, then the id of the one replied to
    // and that of the writer. With 3 and 2, the writer's link ends before the space, at 3 - 1 = 2,
    // and the other starts at 3 + 2 = 5 and includes the colon.
    SquareText::creatLabelwithText("阿树 回复小满:好", label, {3, 2, "user-2", "user-1"});
    QCOMPARE(label.linkAtCharacterIndex(0), RichLink({RichLink::Name, 0, 2, "user-1"}));
    QCOMPARE(label.linkAtCharacterIndex(5), RichLink({RichLink::Name, 5, 3, "user-2"}));
}

void TestSquareText::linksLeadToPagesMailAndCalls()
{
    const RichText line = SquareText::comment(
        "阿树", "http://a.example/?b@c.de file:///etc ye@example.com 13800000001", "http://evil.example");
    QStringList done;
    const auto note = [&](const QString &what) { done << what; };
    // The name's id looks like a page address, yet following a name or a file address reports
    // nothing. The first address contains an @ and still counts as a page. Mail goes to
    // OutsideApps with mailto: put before it.
    for (const char *words : {"阿树", "http", "file", "ye@", "138"})
        SquareText::followLink(line.linkAt(line.plain().indexOf(words)).value(), {note, note});
    QCOMPARE(done, QStringList({"http://a.example/?b@c.de", "13800000001"}));
    QCOMPARE(OutsideApps::opened(), QStringList("mailto:ye@example.com"));
}

void TestSquareText::labelFollowsItsSettings()
{
    HDOHAttributedLabel label;
    SquareText::creatLabelwithText("ftp://a [express_1] www.a.example", label);
    const QRectF face = label.imageInfoArr().value(0).box;
    QCOMPARE(face.size(), QSizeF(16, 16));
    QCOMPARE(label.size(), label.sizeThatFits(250));

    const QPoint link = middleOf(label.content(), "ftp");
    // Of 60 spare points, centring puts 30 above the text. Pictures and the places where links
    // answer must both move by that much.
    label.setHeight(label.height() + 60);
    label.setCenterVertically(true);
    QCOMPARE(label.imageInfoArr().value(0).box, face.translated(0, 30));
    QVERIFY(!label.linkAtPoint(link) && label.linkAtPoint(link + QPoint(0, 30)));

    label.setDelegate({.colorForLink = [](const RichLink &, bool &underlined) {
        underlined = false;
        return QColor(Qt::red);
    }});
    for (const RichLink &any : label.content().links())
        QVERIFY(any.color == Qt::red && any.underlined == false);
    label.setAttString(label.content());
    QVERIFY(!label.linkAtCharacterIndex(0) && label.linkAtCharacterIndex(12));
    label.setAutomaticallyAddLinksForType({});
    QVERIFY(label.content().links().isEmpty());
}

void TestSquareText::labelShortensItsParagraphs()
{
    using enum RichTextStyle::Overflow;
    // Each paragraph becomes one line with room for seven characters, the ellipsis included. The
    // emoticon is the eighth character, so each of the four ways drops it and no picture box may
    // remain.
    const std::pair<RichTextStyle::Overflow, QString> cases[] = {{Clips, "一二三四五六七|短"},
                                                                 {ElidesHead, "…五六七八九十|短"},
                                                                 {ElidesTail, "一二三四五六…|短"},
                                                                 {ElidesMiddle, "一二三…八九十|短"}};
    HDOHAttributedLabel label;
    SquareText::creatLabelwithText("一二三四五六七[express_1]一二三四五六七八九十\n短", label, {}, 100);
    const RichText wrapped = label.content();
    for (const auto &[overflow, seen] : cases) {
        // The modes follow each other without a reset. After clipping, the elided head still shows
        // 五 to 十, so the label must shorten its whole text each time and not what the last mode
        // left.
        label.setLineBreakMode(TextMeasurer::Wrap::Words, overflow);
        const RichTextLayout layout(label.content());
        QCOMPARE(layout.lines().text().remove(QChar(0x200b)).replace(QChar::LineSeparator, '|').trimmed(),
                 seen);
        QVERIFY(layout.lines().lineCount() == 2 && label.imageInfoArr().isEmpty());
    }
    label.setLineBreakMode(TextMeasurer::Wrap::Words);
    QCOMPARE(label.content(), wrapped);
}

void TestSquareText::labelHasAShadowAndAHighlightedColour()
{
    HDOHAttributedLabel label;
    // Large letters have strokes with fully covered pixels. The count below needs exact colours,
    // which blended edges do not have.
    label.setFont(60);
    label.setText("一 www.a.example");
    label.sizeToFit(600);
    const auto inks = [&] {
        QImage picture(600, 100, QImage::Format_ARGB32_Premultiplied);
        picture.fill(Qt::transparent);
        QPainter painter(&picture);
        label.drawTextInRect(painter, picture.rect());
        QStringList seen;
        // Rows of 600 four-byte pixels need no padding, so the picture can be read as one run.
        const auto *pixels = reinterpret_cast<const QRgb *>(picture.constBits());
        for (const char *ink : {"black", "blue", "red", "lime"})
            if (std::count(pixels, pixels + 600 * 100, QColor(ink).rgba()) > 0) seen << ink;
        return seen.join(' ');
    };
    label.setHighlightedTextColor(Qt::red);
    QCOMPARE(inks(), "black blue");
    // Qt::green is the colour named "lime"; the name "green" stands for a darker one.
    label.setShadow(Qt::green, {0, 8});
    QCOMPARE(inks(), "black blue lime");
    label.setHighlighted(true);
    // Highlighting recolours letters and links alike but leaves the shadow as it is.
    QCOMPARE(inks(), "red lime");
}

void TestSquareText::labelTellsOfLinksAndLongPresses()
{
    Phone phone(new ViewController);
    const RichText text = SquareText::comment("阿树", "好看[express_2] http://a.example", "user-1");
    QQuickItem *label = showSample(phone, R"(SquareLabel {
            property string told
            x: 20; y: 100
            onLinkTapped: link => told += link.address + ";"
            onTapped: told += "tap;"
            onPressAndHold: told += "hold;"
        })",
                                   {{"content", QVariant::fromValue(text)}}, "News.Square");
    QVERIFY(phone.holds(text.spoken()));
    // The layout counts from the text's corner, and the label sits at 20, 100 in the window.
    const auto on = [&](const QString &words) { return middleOf(text, words) + QPoint(20, 100); };
    for (const char *words : {"阿树", "好看", "http"})
        QTest::mouseClick(phone.view(), Qt::LeftButton, {}, on(words));
    QTest::mousePress(phone.view(), Qt::LeftButton, {}, on("http"));
    // Waits for the long press and for the link to lose its pressed state, so the release that
    // follows must not count as a tap: "hold;" stays last.
    QVERIFY(Phone::waitFor([&] {
        return label->property("told").toString().endsWith("hold;") &&
               !label->findChild<RichTextView *>()->activeLink();
    }));
    phone.release(on("http"));
    QCOMPARE(label->property("told"), "user-1;tap;http://a.example;hold;");
}

NEWS_TEST(TestSquareText)
#include "tst_squaretext.moc"
