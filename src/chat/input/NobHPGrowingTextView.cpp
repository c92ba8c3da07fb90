#include "NobHPGrowingTextView.h"

namespace {

const NobHPGrowingTextView *mentionsHolder = nullptr;

QList<SysPresenter> &pendingMentions() { return SysPresenterData::defaultSysPresenterData().dataArray; }

// Where a stretch of the text begins after an edit; nowhere when the edit has reached into it.
std::optional<qsizetype> startAfter(const TextChange &change, qsizetype start, qsizetype length)
{
    if (change.end() <= start) return start + change.inserted.size() - change.length;
    return change.start >= start + length ? std::optional(start) : std::nullopt;
}

} // namespace

NobHPGrowingTextView::NobHPGrowingTextView(FieldStyle style, QObject *parent)
    : NobTextViewInternal(std::move(style), parent)
{
    setMaxNumberOfLines(3);
    setFilter([this](const TextChange &change) { return adjustTextViewContent(change); });
    connect(this, &GrowingField::changed, this, &NobHPGrowingTextView::follow);
    connect(this, &GrowingField::caretChanged, this, &NobHPGrowingTextView::adjustSelection);
    connect(this, &GrowingField::textChanged, this, [this] {
        if (!m_newWord.isEmpty()) Q_EMIT inputNewWord(std::exchange(m_newWord, {}));
    });
}

NobHPGrowingTextView::~NobHPGrowingTextView()
{
    if (!holdsMentions()) return;
    mentionsHolder = nullptr;
    pendingMentions().clear();
}

double NobHPGrowingTextView::heightOfLines(int lines) const
{
    return FieldHeights::ofLines(1, qMax(1, lines), style().pixelSize, style().padding()).most;
}

void NobHPGrowingTextView::setMinHeight(double height)
{
    FieldStyle limited = style();
    limited.heights.least = height;
    limited.heights.most = qMax(limited.heights.most, height);
    setStyle(limited);
}

void NobHPGrowingTextView::setMaxHeight(double height)
{
    FieldStyle limited = style();
    limited.heights.most = qMax(limited.heights.least, height);
    setStyle(limited);
}

bool NobHPGrowingTextView::holdsMentions() const { return mentionsHolder == this; }

void NobHPGrowingTextView::takeMentions()
{
    if (std::exchange(mentionsHolder, this) != this) pendingMentions().clear();
}

QList<SysPresenter> NobHPGrowingTextView::mentions() const
{
    return holdsMentions() ? pendingMentions() : QList<SysPresenter>();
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
    m_atSign.reset();
    presenter.name = text().mid(start + 1, caret() - start - 1);
    presenter.placeAt(start);
    if (holdsMentions()) pendingMentions().append(presenter);
}

void NobHPGrowingTextView::follow(const TextChange &change, Author author)
{
    if (author == Author::Writer && change.inserted.size() == 1) m_newWord = change.inserted;
    if (change.inserted.endsWith(u'@'))
        m_atSign = change.caret() - 1;
    else if (m_atSign)
        m_atSign = startAfter(change, *m_atSign, 1);
    if (!holdsMentions()) return;

    QList<SysPresenter> whole;
    for (SysPresenter mention : std::as_const(pendingMentions())) {
        const QString written = mention.written();
        const auto start = mention.start ? startAfter(change, *mention.start, written.size()) : std::nullopt;
        if (!start || text().mid(*start, written.size()) != written) continue;
        mention.placeAt(*start);
        whole.append(mention);
    }
    pendingMentions() = whole;
}

// The arrow key, which comes from the mention's start, jumps over it.
void NobHPGrowingTextView::adjustSelection()
{
    const int former = std::exchange(m_formerCaret, caret());
    for (const SysPresenter &mention : mentions()) {
        if (!mention.start || !mention.end || caret() <= *mention.start || caret() >= *mention.end) continue;
        const bool stepsIn = former == *mention.start && caret() == former + 1;
        return setCaret(int(stepsIn ? *mention.end + 1 : *mention.start));
    }
}

TextChange NobHPGrowingTextView::adjustTextViewContent(const TextChange &change) const
{
    if (!change.isDeletion() || caret() != change.end()) return change;
    for (const SysPresenter &mention : mentions())
        if (mention.start && mention.end && *mention.start < caret() && caret() <= *mention.end + 1)
            return {*mention.start, *mention.end + 1 - *mention.start};
    return change;
}
