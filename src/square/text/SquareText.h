#pragma once

#include "HDOHAttributedLabel.h"

#include <kit/text/TextCut.h>

// The one builder of the square's texts, for cells, heights and the message list alike: what is measured here
// is what a label draws. Nobody's words are taken for markup.
namespace SquareText {

constexpr double widest = 250;
constexpr qsizetype longestShown = 140; // UTF-16 units of a post in a list
constexpr QColor nameBlue{87, 107, 149};

// The names with which a comment's line begins. They become links of the kind Name, whose address is the
// user's id; all links of such a line are name blue and not underlined.
struct Names
{
    qsizetype nameLength = 0; // with its colon
    qsizetype replyNameLength = 0;
    QString replyId = {};
    QString commentId = {}; // the user who wrote the comment
};

// A longer text is cut, behind an emoticon's code if the cut would fall into one, and ends with "...".
QString dealString(const QString &text);

// The text of a post or a message, measured, without the white space at its ends. It is cut in the same way,
// and a link that the cut divides leads where the whole one does.
RichText post(const QString &text, qsizetype longest = TextCut::longestShown);
// "name:content", measured. It is cut likewise, and sooner where it is full of emoji: a page has many.
RichText comment(const QString &name, const QString &content, const QString &userId);

// What those two stand on: fills and sizes the label.
void creatLabelwithText(const QString &text, HDOHAttributedLabel &label, const Names &names = {},
                        double width = widest);
void creatAttributedLabel(const QString &text, HDOHAttributedLabel &label, const Names &names = {},
                          double width = widest);

// What a cell does with a tapped link. A page is http or https; a mail address goes to the system at once; a
// name and all else do nothing.
struct LinkActions
{
    std::function<void(const QString &address)> openPage;
    std::function<void(const QString &number)> makeCall;
};
void followLink(const RichLink &link, const LinkActions &actions);

} // namespace SquareText
