/*
 * Finds the emoticon codes in a chat text and replaces them with image tags for the markup parser.
 * The codes are handed back beside the text, so that a caller can work out how far the replacing
 * has moved the other characters.
 */
#include "NobCustomMethod.h"

#include <core/writing/text/Emoticons.h>
#include <kit/text/Pattern.h>

QString NobCustomMethod::transformString(const QString &text, const EmojiDic &emojiDic)
{
    return oldEmojiTextwithtransformString(text, emojiDic).text;
}

NobCustomMethod::Converted NobCustomMethod::oldEmojiTextwithtransformString(const QString &text,
                                                                            const EmojiDic &emojiDic)
{
    constexpr int side = 22;
    if (!text.contains(u'[')) return {text, {}};
    // Neither "[]" nor "[a b]" is a code: a name needs at least one character and has no spaces.
    const QStringList codes = Pattern::matches(u"\\[[a-zA-Z0-9\\u4e00-\\u9fa5]+\\]"_s, text);
    const auto sourceOf = [&](const QString &code) {
        return emojiDic.contains(nameIn(code)) ? emojiDic[nameIn(code)] + u".png"_s : QString();
    };
    return {withImageTags(text, codes, side, sourceOf), codes};
}

const MarkupMethods::EmojiDic &NobCustomMethod::emojiDic()
{
    // Built at the first call and kept, so the reference stays valid.
    static const EmojiDic pictures = [] {
        EmojiDic byName;
        for (const Emoticon &face : EmoticonTable::faces().all()) byName[nameIn(face.code)] = face.name;
        return byName;
    }();
    return pictures;
}
