#pragma once

#include <core/writing/text/MarkupMethods.h>

// Prepares a stored text of the square for its label.
struct HDCustomMethod : MarkupMethods
{
    // The table goes from stored codes to their pictures' files. A code runs to the last "]" before the next
    // "[", so one before a stray "]" stays text.
    static QString transformString(const QString &text, const EmojiDic &emojiDic);
    // The one that texts are built with from now on. At first the sixty faces: "[express_7]" to
    // "express_7.png".
    static const EmojiDic &emojiDic();
    static void setEmojiDic(const EmojiDic &table);
};
