/*
 * Builds the square's texts by one route: cut, tidy, escape, put in the emoticons' image tags,
 * parse, add links, measure. post() and comment() run it on a temporary label and return that
 * label's content, while creatLabelwithText() does the part after the cut for a label of the
 * caller's. A text that was cut is parsed a second time at greater length, to give its links their
 * whole addresses.
 */
#include "SquareText.h"

#include "HDCustomMethod.h"
#include "HDMarkupParser.h"

#include <kit/device/OutsideApps.h>

namespace SquareText {

namespace {

constexpr double fontSize = 14;
const QString continued = u"..."_s; // behind a text that is cut

// The name as far as the parsed text still begins with it.
RichText::Range rangeOfName(const QString &text, const RichText &parsed, const Names &names)
{
    // For "Ann:hi" with a nameLength of 4 this is "Ann:"; where a reply name follows, the last
    // unit is dropped and "Ann" is left.
    const QString name = text.left(names.replyNameLength > 0 ? names.nameLength - 1 : names.nameLength);
    return {parsed.plain().indexOf(name), name.size()};
}

RichText parsed(const QString &escaped)
{
    // Expects text that is already escaped. The image tags have to come after the escaping, or
    // they would be escaped themselves.
    const QString markup = HDCustomMethod::transformString(escaped, HDCustomMethod::emojiDic());
    return HDMarkupParser().attrStringFromMarkup(HDCustomMethod::inFontTag(markup)).setFont(fontSize);
}

// Numbers and mail addresses as the markup knows them lead nowhere, and take long to look for: those of the
// part that is seen will do.
RichText withWholeLinks(RichText shown, const QString &text)
{
    const QString escaped = HDCustomMethod::escapedString(text);
    HDOHAttributedLabel whole;
    whole.setAttString(parsed(escaped));
    whole.addCustomLinks(HDCustomMethod::addHttpArr(escaped));

    RichTextStyle style = shown.style();
    style.findsLinks = {};
    const QList<RichLink> added = shown.setStyle(style).links();
    // The last match is the mark of the cut, even if the writer typed "..." earlier.
    const qsizetype cut = shown.plain().lastIndexOf(continued);
    shown.removeAddedLinks();
    for (RichLink link : whole.content().links()) {
        // The link is shortened to what is seen but keeps its address: one of 40 units that starts
        // at 130, with the cut at 140, becomes 10 long.
        link.length = qMin(link.length, cut - link.start);
        shown.addLink(link);
    }
    // A number or mail address that touches the cut may be only the beginning of a longer one, so
    // it gets no link.
    for (const RichLink &link : added)
        if (link.end() < cut) shown.addLink(link);
    return shown;
}

// Of a text that may have been cut for it. Only posts and messages lose the white space at their ends.
RichText built(const QString &shown, const QString &text, const Names &names = {})
{
    constexpr qsizetype longestAddress = 2'000;
    const auto tidy = [&](const QString &part) {
        // The lengths in Names count from the first unit of the line, so white space taken from
        // its front would shift them.
        return names.nameLength > 0 ? part : AttributedLabel::cleaned(part);
    };
    HDOHAttributedLabel label;
    creatLabelwithText(tidy(shown), label, names);
    // An uncut text needs no second parse. For a cut one, 2,000 units more are enough to complete
    // an address that the cut divides, without parsing all of a very long text.
    return shown == text ? label.content()
                         : withWholeLinks(label.content(), tidy(text.left(shown.size() + longestAddress)));
}

} // namespace

// Cuts at this namespace's own limit of 140, not at the TextCut limit that post() takes by
// default.
QString dealString(const QString &text) { return TextCut::abridged(text, longestShown); }

RichText post(const QString &text, qsizetype longest)
{
    return built(TextCut::abridged(text, longest), text);
}

RichText comment(const QString &name, const QString &content, const QString &userId)
{
    const QString line = name + u':' + content;
    return built(TextCut::forLines(line), line, {.nameLength = name.size() + 1, .commentId = userId});
}

void creatLabelwithText(const QString &text, HDOHAttributedLabel &label, const Names &names, double width)
{
    creatAttributedLabel(text, label, names, width);
    HDCustomMethod::drawImage(label);
}

void creatAttributedLabel(const QString &text, HDOHAttributedLabel &label, const Names &names, double width)
{
    const QString escaped = HDCustomMethod::escapedString(text);
    RichText words = parsed(escaped);
    const RichText::Range name = rangeOfName(text, words, names);
    const bool isNamed = names.nameLength > 0;
    // For "Ann:hi" the two ranges are {0, 3} and {4, 2}, which leaves the colon outside both.
    if (isNamed)
        words.isolate({name.start, name.length - 1}).isolate({name.end(), words.plain().size() - name.end()});

    label.setUnderlineLinks(!isNamed);
    if (isNamed) label.setLinkColor(nameBlue);
    label.setAttString(words);
    label.addCustomLinks(HDCustomMethod::addEmailArr(escaped) + HDCustomMethod::addPhoneNumArr(escaped) +
                         HDCustomMethod::addHttpArr(escaped));
    if (isNamed) label.addCustomLink({RichLink::Name, name.start, name.length, names.commentId});
    if (isNamed && names.replyNameLength > 0)
        label.addCustomLink({RichLink::Name, names.nameLength + 2, names.replyNameLength + 1, names.replyId});
    label.sizeToFit(width);
}

void followLink(const RichLink &link, const LinkActions &actions)
{
    if (link.kind == RichLink::Web) actions.openPage(link.address);
    if (link.kind == RichLink::Mail) OutsideApps::open(link.address);
    // Keeps what follows the first colon, so "tel:555" calls "555"; an address without a colon
    // would give an empty number.
    if (link.kind == RichLink::Telephone) actions.makeCall(link.address.section(u':', 1));
}

} // namespace SquareText
