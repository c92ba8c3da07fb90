/*
 * Keeps the emoticon names on display and looks up their codes and pictures in the tables.
 * Choosing a set refills the list, whose places faceButton then takes; a tap sends the code out
 * and puts the name among the recent ones, which a property list keeps between runs.
 */
#include "FaceBoard.h"

#include <kit/Log.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>

namespace {

constexpr QRectF boardFrame{0, 0, 320, 240};

QString recentFile() { return Files::documents() + u"/expressionLiShi.plist"_s; }

} // namespace

FaceBoard::FaceBoard(const QList<EmoticonTable> &tables, QObject *parent)
    : ViewController(u"News/Core/EmoticonPad.qml"_s, parent), m_tables(tables),
      m_recent(PropertyList::read(recentFile()).toStringList())
{
    setFrame(boardFrame);
    emjButAction(firstTable);
}

void FaceBoard::emjButAction(int set)
{
    // With two tables the sets 0, 1 and 2 exist; another number leaves the display as it is.
    if (set < recentSet || set > m_tables.size()) return;
    m_numb = set;
    m_shown.clear();
    if (set == recentSet)
        m_shown = {m_recent.crbegin(), m_recent.crend()};
    else
        for (int number = 1; number <= m_tables[set - 1].count(); ++number)
            m_shown.append(m_tables[set - 1].name(number));
    Q_EMIT setChanged();
}

QString FaceBoard::codeOf(const QString &name) const
{
    QString code;
    // The search does not stop at a match: when several tables know a name, the last of them gives
    // the code.
    for (const EmoticonTable &table : m_tables)
        if (const QString found = table.code(name); !found.isEmpty()) code = found;
    return code;
}

QStringList FaceBoard::pictures() const
{
    QStringList pictures;
    for (const QString &name : m_shown) pictures.append(Emoticons::withPictures(codeOf(name), m_tables));
    return pictures;
}

QStringList FaceBoard::tabs() const
{
    QStringList tabs;
    for (const EmoticonTable &table : m_tables) tabs.append(table.picture(table.code(table.name(1))));
    return tabs;
}

void FaceBoard::faceButton(int place)
{
    const QString name = m_shown.value(place), code = codeOf(name);
    if (code.isEmpty()) return;
    Q_EMIT inserted(code);
    remember(name);
}

void FaceBoard::remember(const QString &name)
{
    // Removed first, so that the name stands once, at the newest end. The display is not refilled,
    // so recent ones on show keep their places.
    m_recent.removeAll(name);
    m_recent.append(name);
    if (!PropertyList::write(recentFile(), m_recent))
        qCWarning(moduleLog, "the recent emoticons could not be kept");
}
