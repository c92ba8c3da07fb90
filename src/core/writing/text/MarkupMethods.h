#pragma once

#include <QHash>
#include <QStringList>
#include <functional>

class AttributedLabel;

// Between what somebody wrote and the markup of chat and square. The order is: escape, find the links, turn
// codes into image tags, put the font tag in front.
struct MarkupMethods
{
    using EmojiDic = QHash<QString, QString>;

    static QString escapedString(const QString &text);
    // Every match, from left to right. The patterns are loose: they take adjoining letters of any script
    // along. Of a very long text only the beginning is searched.
    static QStringList addHttpArr(const QString &text);
    static QStringList addPhoneNumArr(const QString &text);
    static QStringList addEmailArr(const QString &text);
    // Black, with a fine grey outline.
    static QString inFontTag(const QString &markup);
    // The label draws its emoticons itself, at its next drawing.
    static void drawImage(AttributedLabel &label);

protected:
    // Each of the codes, which are the text's from left to right, gives way to the tag of its picture, if it
    // has one.
    static QString withImageTags(const QString &text, const QStringList &codes, int side,
                                 const std::function<QString(const QString &code)> &sourceOf);
};
