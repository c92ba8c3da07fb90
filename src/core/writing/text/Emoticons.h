#pragma once

#include <QHash>
#include <QList>
#include <QString>

struct Emoticon
{
    QString name;    // of its picture: "001", "express_7"
    QString code;    // what stands for it in a text: "[微笑]"
    QString picture; // the character that shows it

    bool operator==(const Emoticon &) const = default;
};

// A set of emoticons in the order of the pad. Texts hold codes, readers see pictures. It is a value, and
// cheap to copy: styles, fields and pads are each given their own.
class EmoticonTable
{
public:
    EmoticonTable() = default;
    explicit EmoticonTable(const QList<Emoticon> &emoticons);
    bool operator==(const EmoticonTable &other) const { return m_emoticons == other.m_emoticons; }

    // A property list of the app, from names to codes with or without their brackets. The first number in a
    // name gives its place. A missing file is an empty table.
    static EmoticonTable read(const QString &file);
    // The two sets of comments.
    static const QList<EmoticonTable> &forComments();
    // The 60 of chat and square as they are typed, and as the chat stores and sends them: "[大笑]".
    static const EmoticonTable &faces();
    // The same 60 as the square stores and sends them: "[express_2]".
    static const EmoticonTable &storedFaces();

    const QList<Emoticon> &all() const { return m_emoticons; }
    int count() const { return int(m_emoticons.size()); }
    // Numbers count from 1. Each of these gives a null text for what the table lacks.
    QString name(int number) const { return m_emoticons.value(number - 1).name; }
    QString code(const QString &name) const { return named(name).code; }
    QString picture(const QString &code) const { return coded(code).picture; }
    // An empty emoticon for what the table lacks.
    Emoticon named(const QString &name) const { return m_emoticons.value(m_byName.value(name, -1)); }
    Emoticon coded(const QString &code) const { return m_emoticons.value(m_byCode.value(code, -1)); }

private:
    QList<Emoticon> m_emoticons;
    QHash<QString, qsizetype> m_byName, m_byCode;
};

namespace Emoticons {

struct Found
{
    qsizetype start = 0;
    Emoticon emoticon;

    qsizetype end() const { return start + emoticon.code.size(); }
};

// Every code of the tables in the text, from left to right, in one pass. Of "[a[微笑]]" it finds the inner.
QList<Found> find(const QString &text, const QList<EmoticonTable> &tables);
// The text with a picture in the place of each code of the tables.
QString withPictures(const QString &text, const QList<EmoticonTable> &tables);
// With the codes of one table in the place of those that have the same name in another. A code runs from a
// "[" to the next "]"; unknown ones stay.
QString translated(const QString &text, const EmoticonTable &from, const EmoticonTable &to);
// Without its last character, or its last code as a whole.
QString withoutLast(const QString &text);

} // namespace Emoticons
