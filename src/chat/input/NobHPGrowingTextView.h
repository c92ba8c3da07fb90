#pragma once

#include "NobTextViewInternal.h"

#include <QMarginsF>
#include <chat/bubbles/records/SysPresenter.h>
#include <kit/Clock.h>

// What a field asks its owner; a question that is left out is answered with yes. What it only tells are its
// signals.
struct HPGrowingTextViewDelegate
{
    std::function<bool()> growingTextViewShouldBeginEditing = {};
    std::function<bool()> growingTextViewShouldEndEditing = {};
    std::function<bool(const TextChange &)> shouldChangeTextInRange = {};
    // Only in the place of the one above, and where Return breaks lines: yes ends the editing instead.
    std::function<bool()> growingTextViewShouldReturn = {};
};

// The chat's text field. In a group it keeps the pending mentions (`SysPresenterData`) in step with its text:
// the caret does not rest in one, a backspace takes it whole, and emptying the field ends them all.
class NobHPGrowingTextView : public NobTextViewInternal
{
    Q_OBJECT
public:
    explicit NobHPGrowingTextView(FieldStyle style = {}, QObject *parent = nullptr);
    ~NobHPGrowingTextView() override;

    NobTextViewInternal *internalTextView() { return this; }
    void setDelegate(const HPGrowingTextViewDelegate &delegate) { m_delegate = delegate; }
    bool mayBeginEditing() override;

    // Limits in lines follow the font; with no lines the height stays as it is.
    void setMinNumberOfLines(int lines);
    void setMaxNumberOfLines(int lines);
    void setMinHeight(double height);
    void setMaxHeight(double height);
    void setFont(double pixelSize);
    // Left and right of the lines, beside the room that its style gives them.
    void setContentInset(const QMarginsF &inset);

    // Of its text, whatever its limits are.
    double measureHeight() const { return textHeight() + style().padding(); }
    QSizeF sizeThatFits(const QSizeF &size) const;
    // The height that its text asks for, and any other until the next edit.
    void refreshHeight() { measure(); }
    void resizeTextView(double height) { setHeight(height); }
    // In milliseconds: how long its owner takes to show a new height.
    int growingTime() const { return animateHeightChange ? qRound(animationDuration * 1000) : 0; }
    // Brings the caret into view.
    void resetScrollPosition() { setCaret(caret()); }

    bool animateHeightChange = true;
    double animationDuration = 0.1; // seconds

    // From now on the pending mentions are this field's, and end with it. Those of another field wait until
    // that takes them again.
    void takeMentions();
    // Those in its text; none in a field that has never taken them.
    QList<SysPresenter> mentions() const;
    // Records those whose names stand in the text, at their places.
    void recallMentions(const QList<SysPresenter> &mentions);
    // Puts the name behind the "@" that was typed last, and records the mention. The reader types on.
    void completeMention(const SysPresenter &presenter);
    // Puts "@" and the name at the end, and records the mention.
    void appendMention(const SysPresenter &presenter);

Q_SIGNALS:
    // The writer has typed one character, wherever the caret is. An "@" asks for `completeMention`.
    void inputNewWord(const QString &word);
    void growingTextViewDidBeginEditing();
    void growingTextViewDidEndEditing();
    void growingTextViewDidChange();
    void growingTextViewDidChangeSelection();
    // Before and after the growing time.
    void willChangeHeight(double height);
    void didChangeHeight(double height);

protected:
    bool mayEndEditing() override;

private:
    void tellOfChanges();
    void growDidStop() { Q_EMIT didChangeHeight(height()); }
    std::optional<TextChange> allowed(const TextChange &change);
    double heightOfLines(int lines) const;
    bool holdsMentions() const;
    bool holdsWritten(const SysPresenter &mention) const;
    void record(SysPresenter presenter, qsizetype start);
    void follow(const TextChange &change, Author author);
    void insertNewWordWithText(const TextChange &change);
    void adjustSelection();
    TextChange adjustTextViewContent(const TextChange &change) const;

    HPGrowingTextViewDelegate m_delegate;
    ClockTimer m_growing;
    QMarginsF m_contentInset;
    int m_minNumberOfLines = 0, m_maxNumberOfLines = 0; // none for a limit that was given in points
    QList<SysPresenter> m_laidAside;                    // its mentions, while another field has taken over
    QString m_newWord;
    std::optional<qsizetype> m_atSign; // the last one that was typed, until it has its name
    int m_formerCaret = 0;
};
