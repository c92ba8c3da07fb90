#pragma once

#include <core/writing/text/Emoticons.h>

// Between the codes of emoticons as they are typed, "[大笑]", and as they are stored and sent, "[express_2]".
// What the table lacks stays as it is, in its brackets.
class HDFacePlist
{
public:
    static HDFacePlist &sharedInstance();
    void initInfoDic();

    // "express_2" gives "[大笑]", and "大笑" gives "[express_2]".
    QString getImageNameWithFileName(const QString &baseName) const;
    QString getFileNameWithImageName(const QString &displayName) const;
    // For sending, and for a text that is pasted.
    QString formatMsgText(const QString &text) const;
    QString formatMsgTextToImageName(const QString &text) const;
    // Appends the one or the other.
    void getImageRange(const QString &text, QString &formateText, bool isImageToFile) const;

private:
    HDFacePlist() { initInfoDic(); }

    EmoticonTable m_typed, m_stored;
};
