/*
 * Lays emoticons out in pages of keys and hands the chosen code to a GrowingField. showSet fills
 * m_shown, and a place is an index into it for placeAt, hold and choose alike. A touch is noted by
 * hold; letGo passes the held place to choose, which remembers the name, if the pad has recents,
 * and emits inserted. serve ties that signal, deletion and sending to the field, whose canSend in
 * turn governs the send key.
 */
#include "EmoticonPad.h"
#include "GrowingField.h"

#include <kit/Log.h>
#include <kit/device/Device.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>

EmoticonPad::EmoticonPad(PadStyle style, QObject *parent)
    : ViewController(u"News/Core/EmoticonPadView.qml"_s, parent), m_style(std::move(style))
{
    setFrame({0, 0, double(Device::values().screen.width()), m_style.height});
    if (hasRecents()) m_recent = PropertyList::read(recentsPath()).toStringList();
    showSet(firstTable);
}

void EmoticonPad::serve(GrowingField *field, Insertion insertion)
{
    connect(this, &EmoticonPad::inserted, field,
            insertion == Insertion::AtCaret ? &GrowingField::insertAtCaret : &GrowingField::append);
    connect(this, &EmoticonPad::deleted, field, &GrowingField::deleteAtEnd);
    connect(this, &EmoticonPad::sendPressed, field, &GrowingField::send);
    connect(field, &GrowingField::textChanged, this, [this, field] { setSendEnabled(field->canSend()); });
    // textChanged tells of later changes alone, so the present state is fetched once here.
    setSendEnabled(field->canSend());
}

void EmoticonPad::showSet(int set)
{
    // Set n stands for tables[n - 1], hence the number of tables is itself a valid set.
    if (set < (hasRecents() ? recentSet : firstTable) || set > m_style.tables.size()) return;
    m_set = set;
    // The recents are a snapshot: a chosen key moves to the front when the set is shown again.
    m_shown = set == recentSet ? recents() : m_style.tables[set - 1].all();
    // With 20 on a page, 47 emoticons are cut to 40.
    if (m_style.lastPage == PadStyle::LastPage::OnlyFull) m_shown.resize(pageCount() * m_style.onPage);
    Q_EMIT setChanged();
}

int EmoticonPad::pageCount() const
{
    const int full = int(m_shown.size()) / m_style.onPage;
    if (m_style.lastPage == PadStyle::LastPage::OnlyFull) return full;
    const bool opensAnother = m_shown.size() % m_style.onPage > 0;
    // With 20 on a page, 40 emoticons make two pages, but under NeverFull three, the last one
    // empty; 47 make three either way.
    return opensAnother || m_style.lastPage == PadStyle::LastPage::NeverFull ? full + 1 : full;
}

QStringList EmoticonPad::pictures() const
{
    QStringList pictures;
    for (const Emoticon &emoticon : m_shown) pictures.append(emoticon.picture);
    return pictures;
}

QStringList EmoticonPad::tabs() const
{
    QStringList tabs;
    // value(0) gives an empty picture for an empty table, so tabs and tables stay in step.
    for (const EmoticonTable &table : m_style.tables) tabs.append(table.all().value(0).picture);
    return tabs;
}

QRectF EmoticonPad::frameOf(int place) const
{
    // Keys run along the rows, pages to the right. With 20 on a page in 7 columns, place 30 is
    // slot 10 of page 1: row 1, column 3.
    const int page = place / m_style.onPage, slot = place % m_style.onPage;
    const int row = slot / m_style.columns, column = slot % m_style.columns;
    return m_style.firstKey.translated(page * frame().width() + column * m_style.step.width(),
                                       row * m_style.step.height());
}

int EmoticonPad::placeAt(const QPointF &point) const
{
    // The point counts from the left edge of the first page, not of the one in view. A gap between
    // keys gives -1.
    for (int place = 0; place < m_shown.size(); ++place)
        if (frameOf(place).contains(point)) return place;
    return -1;
}

void EmoticonPad::choose(int place)
{
    // For -1 or a place past the end value gives an empty Emoticon, so letting go beside the keys
    // does nothing.
    const Emoticon emoticon = m_shown.value(place);
    if (emoticon.code.isEmpty()) return;
    if (hasRecents()) remember(emoticon.name);
    Q_EMIT inserted(emoticon.code);
}

void EmoticonPad::hold(int place)
{
    if (std::exchange(m_held, place) != place) Q_EMIT heldChanged();
}

void EmoticonPad::letGo()
{
    // Has to be read before hold(-1) overwrites it.
    const int place = m_held;
    hold(-1);
    choose(place);
}

void EmoticonPad::setSendEnabled(bool enabled)
{
    if (std::exchange(m_sendEnabled, enabled) != enabled) Q_EMIT sendEnabledChanged();
}

void EmoticonPad::pressSend()
{
    if (m_sendEnabled) Q_EMIT sendPressed();
}

// The newest first. Of two tables that have a name, the later one counts.
QList<Emoticon> EmoticonPad::recents() const
{
    QList<Emoticon> recents;
    for (const QString &name : m_recent) {
        Emoticon known;
        for (const EmoticonTable &table : m_style.tables)
            if (const Emoticon found = table.named(name); !found.code.isEmpty()) known = found;
        // m_recent has its newest name last, so prepending turns the order round. A name that no
        // table knows is skipped here but stays in the file.
        if (!known.code.isEmpty()) recents.prepend(known);
    }
    return recents;
}

QString EmoticonPad::recentsPath() const { return Files::documents() + u'/' + m_style.recentsFile; }

void EmoticonPad::remember(const QString &name)
{
    // A repeated name moves to the end: choosing a from a, b, c leaves b, c, a.
    m_recent.removeAll(name);
    m_recent.append(name);
    if (!PropertyList::write(recentsPath(), m_recent))
        qCWarning(moduleLog, "the recent emoticons could not be kept");
}
