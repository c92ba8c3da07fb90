/*
 * Keeps a text field's limits, its owner's questions and its mentions in step with its edits. An
 * edit first passes the filter, where a backspace at a mention is widened and the owner may refuse
 * it; afterwards `follow` moves the last "@" and the mentions, and a caret that lands inside a
 * mention is moved out. The pending mentions are one list shared between fields, so one field at a
 * time holds it and the others keep theirs aside.
 */
#include "NobHPGrowingTextView.h"

namespace {

NobHPGrowingTextView *mentionsHolder = nullptr;

QList<SysPresenter> &pendingMentions() { return SysPresenterData::defaultSysPresenterData().dataArray; }

// Where a stretch of the text begins after an edit; nowhere when the edit has reached into it.
std::optional<qsizetype> startAfter(const TextChange &change, qsizetype start, qsizetype length)
{
    // An edit before the stretch shifts it by the difference in length: from 5 it comes to 7 when
    // 2 characters at the start of the text give way to 4. Text put in exactly at its start pushes
    // it along too.
    if (change.end() <= start) return start + change.inserted.size() - change.length;
    return change.start >= start + length ? std::optional(start) : std::nullopt;
}

} // namespace

NobHPGrowingTextView::NobHPGrowingTextView(FieldStyle style, QObject *parent)
    : NobTextViewInternal(std::move(style), parent)
{
    setMaxNumberOfLines(3);
    // The deletion is widened before the owner is asked, so the owner judges the whole range that
    // will go.
    setFilter([this](const TextChange &change) { return allowed(adjustTextViewContent(change)); });
    connect(this, &GrowingField::changed, this, &NobHPGrowingTextView::follow);
    connect(this, &GrowingField::caretChanged, this, &NobHPGrowingTextView::adjustSelection);
    connect(this, &GrowingField::textChanged, this, [this] {
        // The word is cleared before the signal goes out, so a slot that edits the text, as
        // `completeMention` does, does not cause it to be told twice.
        if (!m_newWord.isEmpty()) Q_EMIT inputNewWord(std::exchange(m_newWord, {}));
    });
    // Connected last: Qt calls slots in the order of connection, so the owner hears of a new caret
    // after `adjustSelection` has run.
    tellOfChanges();
}

NobHPGrowingTextView::~NobHPGrowingTextView()
{
    if (!holdsMentions()) return;
    // Otherwise the next `takeMentions` would write into a field that is gone.
    mentionsHolder = nullptr;
    pendingMentions().clear();
}

void NobHPGrowingTextView::tellOfChanges()
{
    using Field = NobHPGrowingTextView;
    connect(this, &GrowingField::textChanged, this, &Field::growingTextViewDidChange);
    connect(this, &GrowingField::caretChanged, this, &Field::growingTextViewDidChangeSelection);
    connect(this, &GrowingField::editingChanged, this, [this] {
        Q_EMIT isFirstResponder() ? growingTextViewDidBeginEditing() : growingTextViewDidEndEditing();
    });
    connect(this, &GrowingField::heightChanged, this, [this] {
        Q_EMIT willChangeHeight(height());
        animateHeightChange ? m_growing.start(growingTime()) : growDidStop();
    });
    connect(&m_growing, &ClockTimer::fired, this, &Field::growDidStop);
}

bool NobHPGrowingTextView::mayBeginEditing()
{
    return !m_delegate.growingTextViewShouldBeginEditing || m_delegate.growingTextViewShouldBeginEditing();
}

bool NobHPGrowingTextView::mayEndEditing()
{
    return !m_delegate.growingTextViewShouldEndEditing || m_delegate.growingTextViewShouldEndEditing();
}

std::optional<TextChange> NobHPGrowingTextView::allowed(const TextChange &change)
{
    if (m_delegate.shouldChangeTextInRange)
        return m_delegate.shouldChangeTextInRange(change) ? std::optional(change) : std::nullopt;
    const auto &shouldReturn = m_delegate.growingTextViewShouldReturn;
    if (change.inserted != u"\n" || !shouldReturn || !shouldReturn()) return change;
    // The view is still in the middle of its edit.
    QMetaObject::invokeMethod(this, &GrowingField::resignFirstResponder, Qt::QueuedConnection);
    return {};
}

double NobHPGrowingTextView::heightOfLines(int lines) const
{
    return FieldHeights::ofLines(1, qMax(1, lines), style().pixelSize, style().padding()).most;
}

void NobHPGrowingTextView::setMinNumberOfLines(int lines)
{
    // The count is stored last because `setMinHeight` sets it to 0.
    if (lines != 0) setMinHeight(heightOfLines(lines));
    m_minNumberOfLines = lines;
}

void NobHPGrowingTextView::setMaxNumberOfLines(int lines)
{
    if (lines != 0) setMaxHeight(heightOfLines(lines));
    m_maxNumberOfLines = lines;
}

void NobHPGrowingTextView::setMinHeight(double height)
{
    m_minNumberOfLines = 0;
    FieldStyle limited = style();
    limited.heights.least = height;
    limited.heights.most = qMax(limited.heights.most, height);
    setStyle(limited);
}

void NobHPGrowingTextView::setMaxHeight(double height)
{
    m_maxNumberOfLines = 0;
    FieldStyle limited = style();
    limited.heights.most = qMax(limited.heights.least, height);
    setStyle(limited);
}

void NobHPGrowingTextView::setFont(double pixelSize)
{
    FieldStyle resized = style();
    resized.pixelSize = pixelSize;
    setStyle(resized);
    // The limits are worked out again from their line counts for the new font; a count of 0 leaves
    // its height alone.
    setMinNumberOfLines(m_minNumberOfLines);
    setMaxNumberOfLines(m_maxNumberOfLines);
}

void NobHPGrowingTextView::setContentInset(const QMarginsF &inset)
{
    // Only the difference is applied, so 8 followed by 10 on the left adds 2 and not 10, and the
    // style's own inset survives.
    const QMarginsF more = inset - std::exchange(m_contentInset, inset);
    FieldStyle narrowed = style();
    narrowed.leftInset += more.left();
    narrowed.lineWidth -= more.left() + more.right();
    setStyle(narrowed);
}

QSizeF NobHPGrowingTextView::sizeThatFits(const QSizeF &size) const
{
    return {size.width(), text().isEmpty() ? style().leastHeight() : size.height()};
}

bool NobHPGrowingTextView::holdsMentions() const { return mentionsHolder == this; }

void NobHPGrowingTextView::takeMentions()
{
    if (holdsMentions()) return;
    // The former holder gets its mentions back before the list is overwritten; with no holder,
    // what the list contained is dropped.
    if (mentionsHolder) mentionsHolder->m_laidAside = pendingMentions();
    mentionsHolder = this;
    pendingMentions() = std::exchange(m_laidAside, {});
}

QList<SysPresenter> NobHPGrowingTextView::mentions() const
{
    return holdsMentions() ? pendingMentions() : m_laidAside;
}

bool NobHPGrowingTextView::holdsWritten(const SysPresenter &mention) const
{
    return mention.start && text().mid(*mention.start, mention.written().size()) == mention.written();
}

void NobHPGrowingTextView::recallMentions(const QList<SysPresenter> &mentions)
{
    if (!holdsMentions()) return;
    for (const SysPresenter &mention : mentions)
        if (holdsWritten(mention)) pendingMentions().append(mention);
}

void NobHPGrowingTextView::completeMention(const SysPresenter &presenter)
{
    if (!m_atSign) return;
    const qsizetype start = *m_atSign;
    replace({start + 1, 0, presenter.name});
    record(presenter, start);
    becomeFirstResponder();
}

void NobHPGrowingTextView::appendMention(const SysPresenter &presenter)
{
    commitComposition();
    const qsizetype start = text().size();
    append(presenter.written());
    record(presenter, start);
}

// The field may have changed the name's line ends and blanks.
void NobHPGrowingTextView::record(SysPresenter presenter, qsizetype start)
{
    // Without this a second `completeMention` would put another name behind the same "@".
    m_atSign.reset();
    // The name is read back up to the caret, which must therefore stand right behind it: with the
    // "@" at 4 and the caret at 8, it is the 3 characters from 5.
    presenter.name = text().mid(start + 1, caret() - start - 1);
    presenter.placeAt(start);
    if (holdsMentions()) pendingMentions().append(presenter);
}

void NobHPGrowingTextView::follow(const TextChange &change, Author author)
{
    // The size counts UTF-16 units, so a longer paste or an emoji made of a surrogate pair is not
    // a new word.
    if (author == Author::Writer && change.inserted.size() == 1) m_newWord = change.inserted;
    if (change.inserted.endsWith(u'@'))
        m_atSign = change.caret() - 1;
    else if (m_atSign)
        m_atSign = startAfter(change, *m_atSign, 1);
    if (holdsMentions()) insertNewWordWithText(change);
}

// The mentions move with their text; one that the edit has reached is none any more.
void NobHPGrowingTextView::insertNewWordWithText(const TextChange &change)
{
    QList<SysPresenter> whole;
    for (SysPresenter mention : std::as_const(pendingMentions())) {
        const auto start =
            mention.start ? startAfter(change, *mention.start, mention.written().size()) : std::nullopt;
        if (!start) continue;
        mention.placeAt(*start);
        // A moved mention is kept only while the text at its new place still reads the same.
        if (holdsWritten(mention)) whole.append(mention);
    }
    pendingMentions() = whole;
}

// The arrow key, which comes from the mention's start, jumps over it.
void NobHPGrowingTextView::adjustSelection()
{
    const int former = std::exchange(m_formerCaret, caret());
    for (const SysPresenter &mention : mentions()) {
        if (!mention.start || !mention.end || caret() <= *mention.start || caret() >= *mention.end) continue;
        // With a mention from 3 to 7, a step from 3 to 4 goes on to 8, while a tap at 5 goes back
        // to 3.
        const bool stepsIn = former == *mention.start && caret() == former + 1;
        return setCaret(int(stepsIn ? *mention.end + 1 : *mention.start));
    }
}

TextChange NobHPGrowingTextView::adjustTextViewContent(const TextChange &change) const
{
    // A deletion that does not end at the caret passes unchanged. Otherwise `end` counts as the
    // mention's last character: with one from 3 to 6 and the caret at 7, a backspace becomes a
    // deletion of 4 characters from 3.
    if (!change.isDeletion() || caret() != change.end()) return change;
    for (const SysPresenter &mention : mentions())
        if (mention.start && mention.end && *mention.start < caret() && caret() <= *mention.end + 1)
            return {*mention.start, *mention.end + 1 - *mention.start};
    return change;
}
