/*
 * Translates emoticon codes between two tables, one for the typed and one for the stored form.
 * Both know a face by the same file name, so a single lookup goes from one code to that name and
 * on to the other code.
 */
#include "HDFacePlist.h"

HDFacePlist &HDFacePlist::sharedInstance()
{
    static HDFacePlist list;
    return list;
}

void HDFacePlist::initInfoDic()
{
    m_typed = EmoticonTable::faces();
    m_stored = EmoticonTable::storedFaces();
}

QString HDFacePlist::getImageNameWithFileName(const QString &baseName) const
{
    const QString code = m_typed.code(baseName);
    return code.isEmpty() ? u'[' + baseName + u']' : code;
}

QString HDFacePlist::getFileNameWithImageName(const QString &displayName) const
{
    const QString typed = u'[' + displayName + u']', code = m_stored.code(m_typed.coded(typed).name);
    return code.isEmpty() ? typed : code;
}

QString HDFacePlist::formatMsgText(const QString &text) const
{
    // The order of the tables is the direction: from typed to stored here, the reverse below.
    return Emoticons::translated(text, m_typed, m_stored);
}

QString HDFacePlist::formatMsgTextToImageName(const QString &text) const
{
    return Emoticons::translated(text, m_stored, m_typed);
}

void HDFacePlist::getImageRange(const QString &text, QString &formateText, bool isImageToFile) const
{
    formateText += isImageToFile ? formatMsgText(text) : formatMsgTextToImageName(text);
}
