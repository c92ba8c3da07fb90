#pragma once

#include "NobTextViewInternal.h"

#include <chat/bubbles/records/SysPresenter.h>

// The chat's text field. In a group it keeps the pending mentions (`SysPresenterData`) in step with its text:
// the caret does not rest in one, a backspace takes it whole, and emptying the field ends them all.
class NobHPGrowingTextView : public NobTextViewInternal
{
    Q_OBJECT
public:
    explicit NobHPGrowingTextView(FieldStyle style = {}, QObject *parent = nullptr);
    ~NobHPGrowingTextView() override;

    NobTextViewInternal *internalTextView() { return this; }
    void setMinNumberOfLines(int lines) { setMinHeight(heightOfLines(lines)); }
    void setMaxNumberOfLines(int lines) { setMaxHeight(heightOfLines(lines)); }
    void setMinHeight(double height);
    void setMaxHeight(double height);
    // Of its text, whatever its limits are.
    double measureHeight() const { return textHeight() + style().padding(); }

    // From now on the pending mentions are this field's. Those of another field end, and its own with it.
    void takeMentions();
    // Those in its text; none in a field that has not taken them.
    QList<SysPresenter> mentions() const;
    // Puts the name behind the "@" that was typed last, and records the mention. The reader types on.
    void completeMention(const SysPresenter &presenter);
    // Puts "@" and the name at the end, and records the mention.
    void appendMention(const SysPresenter &presenter);

Q_SIGNALS:
    // The writer has typed one character, wherever the caret is. An "@" asks for `completeMention`.
    void inputNewWord(const QString &word);

private:
    double heightOfLines(int lines) const;
    bool holdsMentions() const;
    void record(SysPresenter presenter, qsizetype start);
    void follow(const TextChange &change, Author author);
    void adjustSelection();
    TextChange adjustTextViewContent(const TextChange &change) const;

    QString m_newWord;
    std::optional<qsizetype> m_atSign; // the last one that was typed, until it has its name
    int m_formerCaret = 0;
};
