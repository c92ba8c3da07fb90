#pragma once

#include <core/writing/text/MarkupMethods.h>

// Prepares a chat text for its label.
struct NobCustomMethod : MarkupMethods
{
    struct Converted
    {
        QString text;
        QStringList array; // every code of the text, also those that the table lacks
    };

    // The table goes from the names between the brackets to those of the pictures.
    static QString transformString(const QString &text, const EmojiDic &emojiDic);
    static Converted oldEmojiTextwithtransformString(const QString &text, const EmojiDic &emojiDic);
    // Of the sixty faces: "大笑" to "express_2".
    static const EmojiDic &emojiDic();
    static QString nameIn(const QString &code) { return code.mid(1, code.size() - 2); }
};
