/*
 * Prepares what somebody wrote for the markup reader. The link searches share linksLike, which
 * bounds the text and passes a loose pattern to Pattern. withImageTags puts tags where codes
 * stood, so the text must be escaped before it: escaping afterwards would turn the tags into
 * words.
 */
#include "MarkupMethods.h"

#include "AttributedLabel.h"
#include "MarkupReader.h"

#include <kit/text/Pattern.h>

namespace {

QStringList linksLike(const QString &pattern, const QString &text)
{
    constexpr qsizetype searched = 10'000; // characters
    QStringList found = Pattern::matches(pattern, text.left(searched));
    // A match that touches the cut may go on behind it. It is dropped, since half an address would
    // lead elsewhere.
    const bool lastIsCut =
        text.size() > searched && !found.isEmpty() && text.left(searched).endsWith(found.last());
    if (lastIsCut) found.removeLast();
    return found;
}

} // namespace

QString MarkupMethods::escapedString(const QString &text) { return MarkupReader::escaped(text); }

QStringList MarkupMethods::addHttpArr(const QString &text)
{
    return text.contains(u"://") ? linksLike(uR"((https?|ftp|file)+://[^\s]*)"_s, text) : QStringList();
}

// Without a bound, each number in an endless run of ones would be looked for through all of it.
QStringList MarkupMethods::addPhoneNumArr(const QString &text)
{
    // Longer forms stand before shorter ones, because the first alternative that fits is taken:
    // with seven digits first, "010-12345678" would end at "010-1234567".
    return linksLike(uR"(\d{3}-\d{8}|\d{3}-\d{7}|\d{4}-\d{8}|\d{4}-\d{7}|1{1,40}+[358]+\d{9}|\d{8}|\d{7})"_s,
                     text);
}

QStringList MarkupMethods::addEmailArr(const QString &text)
{
    return text.contains(u'@') ? linksLike(uR"(\w+([-+.]\w+)*@\w+([-.]\w+)*.\w+([-.]\w+)*)"_s, text)
                               : QStringList();
}

QString MarkupMethods::inFontTag(const QString &markup)
{
    // The tag needs no end: the reader keeps its ink for whatever follows.
    return u"<font color='black' strokeColor='gray' face='Palatino-Roman'>"_s + markup;
}

void MarkupMethods::drawImage(AttributedLabel &label) { label.setNeedsDisplay(); }

QString MarkupMethods::withImageTags(const QString &text, const QStringList &codes, int side,
                                     const std::function<QString(const QString &)> &sourceOf)
{
    if (codes.isEmpty()) return text;
    const QString tag = u"<img src='%1' width='%2' height='%2'>"_s;
    QString markup;
    qsizetype done = 0;
    for (const QString &code : codes) {
        // The search goes on behind the previous code, so a code that occurs twice must also be
        // listed twice, in the order of the text.
        const qsizetype start = text.indexOf(code, done);
        const QString source = sourceOf(code);
        // Both values go in with one call of arg(), so a "%2" within the source is not taken for
        // the size. A code without a source stays as written.
        markup +=
            text.mid(done, start - done) + (source.isEmpty() ? code : tag.arg(source, QString::number(side)));
        done = start + code.size();
    }
    return markup + text.mid(done);
}
