#include "HDCustomMethod.h"

#include <core/writing/text/Emoticons.h>
#include <kit/text/Pattern.h>

QString HDCustomMethod::transformString(const QString &text, const EmojiDic &emojiDic)
{
    constexpr int side = 16;
    if (!text.contains(u'[')) return text;
    return withImageTags(text, Pattern::matches(uR"(\[[^\[]*\])"_s, text), side, [&](const QString &code) {
        return emojiDic.contains(code) ? u"HDSquareResources.bundle/"_s + emojiDic[code] : QString();
    });
}

const MarkupMethods::EmojiDic &HDCustomMethod::emojiDic()
{
    static const EmojiDic files = [] {
        EmojiDic byCode;
        for (const Emoticon &face : EmoticonTable::storedFaces().all())
            byCode[face.code] = face.name + u".png"_s;
        return byCode;
    }();
    return files;
}
