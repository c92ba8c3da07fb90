/*
 * Turns markup into rich text in one walk from tag to tag. The words before a tag are appended
 * with the ink of that moment; then a font tag changes the ink through readFont, and an img tag
 * adds a picture. TagAttribute picks the values out of a tag with a regular expression. Because
 * ink and images are members, a second reading begins with what the first one left.
 */
#include "MarkupReader.h"

#include <QRegularExpression>
#include <kit/text/Values.h>

namespace {

// An attribute of a tag, whose value stands behind either kind of quotation mark.
class TagAttribute
{
public:
    explicit TagAttribute(const QString &name, const QString &value = uR"([^'"]+)"_s)
        : m_pattern(name + uR"(=['"]\K)"_s + value)
    {
    }

    QStringList valuesIn(const QString &tag) const
    {
        QStringList values;
        for (auto found = m_pattern.globalMatch(tag); found.hasNext();) values << found.next().captured();
        return values;
    }
    QString lastIn(const QString &tag) const
    {
        const QStringList values = valuesIn(tag);
        // Without a value the index is -1, for which value() gives a null string.
        return values.value(values.size() - 1);
    }

private:
    QRegularExpression m_pattern;
};

QColor colorNamed(const QString &name, const QColor &otherwise)
{
    static const QHash<QString, QColor> colors{
        {u"black"_s, {0, 0, 0}},           {u"darkGray"_s, {85, 85, 85}}, {u"gray"_s, {128, 128, 128}},
        {u"lightGray"_s, {170, 170, 170}}, {u"white"_s, {255, 255, 255}}, {u"red"_s, {255, 0, 0}},
        {u"green"_s, {0, 255, 0}},         {u"blue"_s, {0, 0, 255}},      {u"cyan"_s, {0, 255, 255}},
        {u"yellow"_s, {255, 255, 0}},      {u"magenta"_s, {255, 0, 255}}, {u"orange"_s, {255, 128, 0}},
        {u"purple"_s, {128, 0, 128}},      {u"brown"_s, {153, 102, 51}},  {u"clear"_s, {0, 0, 0, 0}}};
    // An unknown name gives back the colour passed in, so a misspelt one changes nothing.
    return colors.value(name, otherwise);
}

RichImage imageOf(const QString &tag)
{
    static const TagAttribute width(u"width"_s), height(u"height"_s), source(u"src"_s);
    const auto number = [&](const TagAttribute &attribute) { return Values::int32(attribute.lastIn(tag)); };
    return {number(width), number(height), source.lastIn(tag)};
}

} // namespace

QString MarkupReader::escaped(const QString &text)
{
    return QString(text).replace(u'<', u"&lt"_s).replace(u'>', u"&gt"_s);
}

QString MarkupReader::unescaped(const QString &text)
{
    return QString(text).replace(u"&lt"_s, u"<"_s).replace(u"&gt"_s, u">"_s);
}

RichText MarkupReader::read(const QString &markup, const RichTextStyle &style)
{
    const auto next = [&](char16_t character, qsizetype from) {
        // A missing bracket counts as standing at the end, so an unclosed tag takes the rest of
        // the markup.
        const qsizetype place = markup.indexOf(character, from);
        return place < 0 ? markup.size() : place;
    };
    RichText text(style);
    for (qsizetype done = 0; done < markup.size();) {
        // In "a<b>c" open is 1 and close is 3: "a" is appended, "b" is dropped, and reading goes
        // on at 4. A ">" without a "<" before it stays text.
        const qsizetype open = next(u'<', done), close = next(u'>', open);
        // Escapes are undone only after the split, so a "<" that somebody wrote can't begin a tag.
        text.append(unescaped(markup.mid(done, open - done)), ink);
        const QString tag = markup.mid(open, close - open).section(u'<', 1, 1);
        // "/font" doesn't begin with "font", so a closing tag leaves the ink as it is.
        if (tag.startsWith(u"font")) readFont(tag);
        if (tag.startsWith(u"img")) text.addImage(imageOf(tag));
        done = close + 1;
    }
    images += text.images();
    return text.append(u" "_s).findLinksIn({0, text.plain().size()});
}

void MarkupReader::readFont(const QString &tag)
{
    constexpr float outlineWidth = -2;
    // Matching heeds case, so "color" doesn't find the end of "strokeColor". A value such as
    // "#ff0000" fits neither colour pattern and is passed over.
    static const TagAttribute strokeColor(u"strokeColor"_s, u"\\w+"_s), color(u"color"_s, u"\\w+"_s),
        face(u"face"_s);
    // What the tag doesn't mention keeps its ink. Of several values for one attribute, the last
    // one that is known holds.
    for (const QString &name : strokeColor.valuesIn(tag)) {
        ink.strokeWidth = name == u"none" ? 0 : outlineWidth;
        ink.strokeColor = colorNamed(name, ink.strokeColor);
    }
    for (const QString &name : color.valuesIn(tag)) ink.color = colorNamed(name, ink.color);
    for (const QString &name : face.valuesIn(tag)) ink.face = name;
}
