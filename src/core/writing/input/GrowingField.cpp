/*
 * Holds the text, caret and height of a field and keeps its view in step. What the writer does
 * arrives through edited and passes the length rule, the style and the filter in write; the
 * owner's edits go through replace and skip all of these. Both end in apply, the one place where
 * the text changes, then measure and announce the result. Whether somebody is writing follows from
 * the keyboard's state, not from the calls that ask for it.
 */
#include "GrowingField.h"

#include <kit/device/Keyboard.h>
#include <kit/text/TextCut.h>

namespace {

constexpr qsizetype shortestPaste = 3;

// As a text item gives it back, so that positions mean the same on both sides.
QString asEdited(QString text)
{
    // Pairs go first; otherwise each would become two line breaks.
    text.replace(u"\r\n"_s, u"\n"_s).replace(QChar::Nbsp, u' ');
    for (const QChar lineEnd : {QChar(u'\r'), QChar(QChar::LineSeparator), QChar(QChar::ParagraphSeparator)})
        text.replace(lineEnd, u'\n');
    return text;
}

} // namespace

GrowingField::GrowingField(FieldStyle style, QObject *parent)
    : Viewable(u"News/Core/GrowingFieldView.qml"_s, parent), m_style(std::move(style))
{
    connect(&Keyboard::instance(), &Keyboard::changed, this, &GrowingField::followKeyboard);
}

// The keyboard goes with the field, whose owner may be gone already.
GrowingField::~GrowingField()
{
    blockSignals(true);
    // In a destructor the virtual mayEndEditing is this class's own, so no subclass can hold the
    // keyboard back here.
    resignFirstResponder();
    delete existingItem();
}

void GrowingField::setStyle(FieldStyle style)
{
    m_style = std::move(style);
    Q_EMIT styleChanged();
    measure();
}

bool GrowingField::canSend() const
{
    // Only plain spaces are ignored: two spaces alone cannot be sent, a single line break can.
    const qsizetype ignored =
        m_style.sendable == FieldStyle::Sendable::NotOnlySpaces ? m_text.count(u' ') : 0;
    return m_style.sendable == FieldStyle::Sendable::Always || m_text.size() > ignored;
}

void GrowingField::setPlaceholder(const QString &placeholder)
{
    if (std::exchange(m_placeholder, placeholder) != placeholder) Q_EMIT placeholderChanged();
}

void GrowingField::setText(const QString &text) { replace({0, m_text.size(), TextCut::forField(text)}); }

void GrowingField::replace(const TextChange &change)
{
    m_composing.clear();
    apply(change, Author::Owner);
    Q_EMIT showWanted();
    measure();
    Q_EMIT textChanged();
    Q_EMIT caretChanged();
}

void GrowingField::insertAtCaret(const QString &text)
{
    // Replace clears what is being composed, so it has to become text first; the caret is read
    // only after that.
    commitComposition();
    replace({m_caret, 0, text});
}

void GrowingField::append(const QString &text)
{
    commitComposition();
    replace({m_text.size(), 0, text});
}

void GrowingField::deleteAtEnd()
{
    commitComposition();
    if (!m_text.isEmpty()) replace(m_style.deletionAtEnd(m_text));
}

void GrowingField::setCaret(int caret)
{
    commitComposition();
    moveCaret(caret);
    Q_EMIT showWanted();
}

void GrowingField::send()
{
    commitComposition();
    if (canSend()) Q_EMIT sendWanted(QString(m_text)); // a copy: the owner may empty the field meanwhile
}

bool GrowingField::returnPressed(bool repeated)
{
    if (m_style.returnKey == FieldStyle::Return::BreaksLine) return false;
    // While something is composed, Return only commits it, and the next press sends. A key held
    // down is used up without sending again.
    if (!m_composing.isEmpty())
        commitComposition();
    else if (!repeated)
        send();
    return true;
}

void GrowingField::edited(const QString &text, int caret, const QString &composing)
{
    // Exchanged before write, whose measuring already counts the new composition.
    const bool composes = std::exchange(m_composing, composing) != composing;
    if (text != m_text) write(TextChange::between(m_text, text, caret));
    if (!composes) return;
    measure();
    Q_EMIT composingChanged();
}

void GrowingField::write(const TextChange &typed)
{
    const QString shown = typed.appliedTo(m_text);
    const bool refused = m_style.length.refuses(m_text, typed);
    const qsizetype kept = typed.isDeletion() ? shown.size() : m_style.length.kept(shown);
    const bool cut = !refused && kept < shown.size();
    std::optional<TextChange> change;
    // A text to be cut skips the style's paste and backspace handling, but still passes the
    // filter.
    if (!refused) change = cut ? typed : judged(typed);
    if (change && m_filter) change = m_filter(*change);

    if (change) apply(*change, Author::Writer);
    if (change && cut) {
        const int caret = m_caret;
        // The cut is a second edit, which would leave the caret at the end. With Cut at 5, an X
        // typed at 1 into "abcde" gives "aXbcd", and the caret returns from 5 to 2.
        apply({m_style.length.kept(m_text), m_text.size()}, Author::Writer);
        m_caret = qMin(m_caret, caret);
    }
    // The view already shows the writer's version, so it is told to show the text whenever a rule
    // or the filter made something else of it.
    if (m_text != shown) {
        m_composing.clear();
        Q_EMIT showWanted();
    }
    measure();
    if (change) {
        Q_EMIT textChanged();
        Q_EMIT caretChanged();
    }
    if (refused || cut) Q_EMIT tooLong();
}

TextChange GrowingField::judged(const TextChange &typed) const
{
    // The caret is still the one from before the edit, since apply moves it later; that is what
    // tells a backspace from other deletions.
    if (m_style.pasted && typed.inserted.size() >= shortestPaste)
        return {typed.start, typed.length, m_style.pasted(typed.inserted)};
    // Before a backspace the caret stands behind what goes; before that of a selection, at its start.
    return typed.isDeletion() && m_caret == typed.end() ? m_style.widenedBackspace(m_text, typed) : typed;
}

// A range beyond the text removes nothing.
void GrowingField::apply(TextChange change, Author author)
{
    change.start = qBound(0, change.start, m_text.size());
    // Bounded after the start: in a text of 5, a range of 10 from 3 becomes 2.
    change.length = qBound(0, change.length, m_text.size() - change.start);
    change.inserted = asEdited(change.inserted);
    m_text = change.appliedTo(m_text);
    m_caret = int(change.caret());
    if (change.length > 0 || !change.isDeletion()) Q_EMIT changed(change, author);
}

// The view tells of the caret before it tells of the edit that moved it.
void GrowingField::selectionMoved(int start, int textLength)
{
    // Another length means that the edit is still to come; edited brings the caret then.
    if (textLength == m_text.size()) moveCaret(start);
}

void GrowingField::moveCaret(qsizetype caret)
{
    const int within = int(qBound(0, caret, m_text.size()));
    if (std::exchange(m_caret, within) != within) Q_EMIT caretChanged();
}

void GrowingField::measure()
{
    // Composed words take up room before they are text, so they are measured at the caret, in a
    // copy.
    const QString shown = QString(m_text).insert(m_caret, m_composing);
    m_textHeight = shown.isEmpty() ? 0 : m_style.heightOf(shown);
    setHeight(m_style.heights.around(m_textHeight));
}

void GrowingField::setHeight(double height)
{
    if (std::exchange(m_height, height) != height) Q_EMIT heightChanged();
}

void GrowingField::becomeFirstResponder()
{
    if (!m_editing && !mayBeginEditing()) return;
    // Set before the keyboard is asked for, because followKeyboard goes by it when no field has
    // the focus.
    m_keyboardWanted = true;
    Q_EMIT focusWanted();
    Keyboard::instance().show(m_inputView);
}

void GrowingField::resignFirstResponder()
{
    if (m_editing && mayEndEditing()) Keyboard::instance().dismiss();
}

void GrowingField::commitComposition()
{
    if (m_editing) Keyboard::instance().commitComposition();
}

void GrowingField::setInputView(ViewController *view)
{
    if (std::exchange(m_inputView, view) == view) return;
    Q_EMIT inputViewChanged();
    if (m_editing) Keyboard::instance().show(m_inputView);
}

void GrowingField::followKeyboard()
{
    const Keyboard &keyboard = Keyboard::instance();
    const bool focused = existingItem() && existingItem()->isAncestorOf(keyboard.field());
    const bool editing = keyboard.isShown() && (keyboard.field() ? focused : m_keyboardWanted);
    if (std::exchange(m_editing, editing) == editing) return;
    // Left set, it would make this field count as editing when the keyboard next comes up without
    // a focused field.
    if (!editing) m_keyboardWanted = false;
    Q_EMIT editingChanged();
}
