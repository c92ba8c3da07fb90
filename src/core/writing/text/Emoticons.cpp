/*
 * Loads tables of emoticons from property lists and uses them to find, show, translate and delete
 * codes in texts. A table keeps its emoticons in one list, and two hashes lead from name and code
 * to a place in it. The shared tables are read at their first use and then kept. The functions on
 * texts look codes up there and copy whatever lies between them unchanged.
 */
#include "Emoticons.h"

#include <QRegularExpression>
#include <QVariantMap>
#include <algorithm>
#include <kit/storage/Bundle.h>

namespace {

// The first run of digits counts: "express_7" gives 7. A name without digits gives 0 and so comes
// to the front.
int placeInTable(const Emoticon &emoticon)
{
    static const QRegularExpression digits(u"[0-9]+"_s);
    return digits.match(emoticon.name).captured().toInt();
}

Emoticon emoticonCoded(const QString &code, const QList<EmoticonTable> &tables)
{
    // The first table that has a picture for the code wins, so the order of the tables matters. An
    // emoticon without a picture counts as not found.
    for (const EmoticonTable &table : tables)
        if (const Emoticon emoticon = table.coded(code); !emoticon.picture.isEmpty()) return emoticon;
    return {};
}

EmoticonTable codedByName(const EmoticonTable &table)
{
    QList<Emoticon> emoticons = table.all();
    for (Emoticon &emoticon : emoticons) emoticon.code = u'[' + emoticon.name + u']';
    // A new table is built because the hash by code must be made from the new codes.
    return EmoticonTable(emoticons);
}

} // namespace

EmoticonTable::EmoticonTable(const QList<Emoticon> &emoticons) : m_emoticons(emoticons)
{
    // Of two emoticons with the same name or code, the later one is found; both stay in the list.
    for (qsizetype place = 0; place < emoticons.size(); ++place) {
        m_byName.insert(emoticons[place].name, place);
        m_byCode.insert(emoticons[place].code, place);
    }
}

EmoticonTable EmoticonTable::read(const QString &file)
{
    // It knows each emoticon by the word between its brackets.
    static const QVariantMap pictures = Bundle::propertyList(u"emoticons.plist"_s);
    const QVariantMap entries = Bundle::propertyList(file);
    QList<Emoticon> emoticons;
    for (auto entry = entries.begin(); entry != entries.end(); ++entry) {
        // Both "微笑" and "[微笑]" end as the code "[微笑]", while the bare word is the key to the
        // picture.
        const QString word = entry->toString().remove(u'[').remove(u']');
        emoticons.append({entry.key(), u'[' + word + u']', pictures.value(word).toString()});
    }
    // The map yields names in alphabetical order, with "express_10" before "express_2"; sorting by
    // number puts 2 first.
    std::ranges::stable_sort(emoticons, {}, placeInTable);
    return EmoticonTable(emoticons);
}

const QList<EmoticonTable> &EmoticonTable::forComments()
{
    static const QList<EmoticonTable> tables{read(u"expressionList.plist"_s), read(u"expression110.plist"_s)};
    return tables;
}

const EmoticonTable &EmoticonTable::faces()
{
    static const EmoticonTable table = read(u"face_filetoimage_ch.plist"_s);
    return table;
}

const EmoticonTable &EmoticonTable::storedFaces()
{
    static const EmoticonTable table = codedByName(faces());
    return table;
}

namespace Emoticons {

QList<Found> find(const QString &text, const QList<EmoticonTable> &tables)
{
    QList<Found> found;
    qsizetype open = -1;
    for (qsizetype place = 0; place < text.size(); ++place) {
        // A later "[" replaces an earlier one. In "[a[微笑]]" open goes from 0 to 2, the "]" at 5
        // gives the four units from 2, and the last "]" finds nothing open.
        if (text[place] == u'[') open = place;
        if (text[place] != u']' || open < 0) continue;
        const Emoticon emoticon = emoticonCoded(text.mid(open, place + 1 - open), tables);
        if (!emoticon.code.isEmpty()) found.append({open, emoticon});
        open = -1;
    }
    return found;
}

QString withPictures(const QString &text, const QList<EmoticonTable> &tables)
{
    QString shown;
    qsizetype done = 0;
    for (const Found &found : find(text, tables)) {
        // The text since the last code, then the picture. find() reports no emoticon without one,
        // so no code vanishes here.
        shown += text.mid(done, found.start - done) + found.emoticon.picture;
        done = found.end();
    }
    return shown + text.mid(done);
}

QString translated(const QString &text, const EmoticonTable &from, const EmoticonTable &to)
{
    QString result;
    qsizetype done = 0;
    for (qsizetype open = text.indexOf(u'['); open >= 0; open = text.indexOf(u'[', done)) {
        // Unlike find(), this starts at the first "[": of "[a[微笑]]" it looks up "[a[微笑]", and if
        // that is unknown it stays as written.
        const qsizetype close = text.indexOf(u']', open);
        if (close < 0) break;
        // The name links the tables: "[大笑]" leads to "express_2", and that to "[express_2]" when
        // going from faces() to storedFaces().
        const QString written = text.mid(open, close + 1 - open), code = to.code(from.coded(written).name);
        result += text.mid(done, open - done) + (code.isEmpty() ? written : code);
        done = close + 1;
    }
    return result + text.mid(done);
}

QString withoutLast(const QString &text)
{
    if (text.isEmpty()) return text;
    // No table is asked: any bracketed ending goes as a whole, so "hi[ok]" becomes "hi".
    if (text.endsWith(u']') && text.contains(u'[')) return text.left(text.lastIndexOf(u'['));
    // A character of two surrogates loses both; taking one would leave half a character.
    const bool pair =
        text.size() > 1 && text.back().isLowSurrogate() && text[text.size() - 2].isHighSurrogate();
    return text.chopped(pair ? 2 : 1);
}

} // namespace Emoticons
