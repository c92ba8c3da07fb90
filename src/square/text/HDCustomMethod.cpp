/*
 * Replaces the bracketed emoticon codes of a text with image tags, looked up in a table that is
 * filled on first use and shared by the whole program.
 */
#include "HDCustomMethod.h"

#include <kit/text/Pattern.h>
#include <square/data/HDCommonCore.h>

namespace {

MarkupMethods::EmojiDic &tableInUse()
{
    static MarkupMethods::EmojiDic table = HDCommonCore::getemojiDic();
    return table;
}

} // namespace

QString HDCustomMethod::transformString(const QString &text, const EmojiDic &emojiDic)
{
    constexpr int side = 16;
    if (!text.contains(u'[')) return text;
    // "[a[express_7]" matches only as "[express_7]", whose picture becomes
    // "HDSquareResources.bundle/express_7.png".
    return withImageTags(text, Pattern::matches(uR"(\[[^\[]*\])"_s, text), side, [&](const QString &code) {
        return emojiDic.contains(code) ? u"HDSquareResources.bundle/"_s + emojiDic[code] : QString();
    });
}

const MarkupMethods::EmojiDic &HDCustomMethod::emojiDic() { return tableInUse(); }

void HDCustomMethod::setEmojiDic(const EmojiDic &table) { tableInUse() = table; }
