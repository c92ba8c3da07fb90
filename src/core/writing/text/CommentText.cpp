/*
 * Builds the measured text of a comment or a reply from plain strings. Names go through addName,
 * which tidies, replaces or shortens them and hands them to RichText with the room that follows.
 * The other parts are appended in reading order, and measuring comes last, when the text is whole.
 */
#include "CommentText.h"

#include <kit/text/TextCut.h>

namespace CommentText {

namespace {

constexpr double anyWidth = 100'000;
constexpr qsizetype mostRead = 100; // UTF-16 units
constexpr int surelyTooLong = 30;   // characters

double widthOf(const QString &name) { return TextMeasurer::size(name, {pixelSize}, anyWidth).width(); }

// The longest beginning that fits together with its ellipsis; no character is split.
QString cut(const QString &name)
{
    QString fitting = u"…"_s;
    QTextBoundaryFinder characters = TextCut::finder(name);
    while (characters.toNextBoundary() > 0) {
        const QString longer = name.left(characters.position()) + u'…';
        if (widthOf(longer) > widestName) break;
        fitting = longer;
    }
    return fitting;
}

void addName(RichText &text, const QString &given, double extra = 0)
{
    // The first cut bounds the work of simplified(); twice the limit leaves a reserve for blanks
    // that are dropped.
    QString name = given.left(2 * mostRead).simplified().left(mostRead);
    if (name.isEmpty() || name == u"<null>") name = u"匿名"_s;
    // Characters are counted first, so that a very long name goes to cut() without being measured
    // whole.
    if (TextCut::characters(name, surelyTooLong).size() < name.size() || widthOf(name) > widestName) {
        name = cut(name);
        // A name cut to 71.5 points gets 3.5 more; with a labelExtra of 1 that makes 4.5.
        extra += widestName - widthOf(name);
    }
    text.addName(name, extra);
}

} // namespace

RichText comment(const QString &name, const QString &content, const Form &form)
{
    RichText text({.pixelSize = pixelSize});
    addName(text, name, form.labelExtra);
    return text.addName(u":"_s).append(u" "_s).add(content).measure(form.width);
}

RichText reply(const QString &name, const QString &to, const QString &content)
{
    RichText text({.pixelSize = pixelSize});
    addName(text, name);
    text.append(u" 回复 "_s);
    addName(text, to);
    return text.addName(u" :"_s).append(u" "_s).add(content).measure(replyWidth);
}

} // namespace CommentText
