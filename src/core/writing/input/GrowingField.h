#pragma once

#include "FieldStyle.h"

#include <kit/screens/ViewController.h>
#include <optional>

// A field for several lines that grows with its text, and scrolls when it grows no more. The text and all
// rules are here and run without a window. Its owner shows it with `ViewHost { controller: … }`, as high as
// `height`, on a ground of its own. Held lower while nobody writes, it shows one whole line.
class GrowingField : public Viewable
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(FieldStyle style READ style NOTIFY styleChanged)
    Q_PROPERTY(QString text READ text NOTIFY textChanged)
    Q_PROPERTY(int caret READ caret NOTIFY caretChanged)
    Q_PROPERTY(QString placeholder READ placeholder NOTIFY placeholderChanged)
    Q_PROPERTY(double height READ height NOTIFY heightChanged)
    Q_PROPERTY(bool editing READ isFirstResponder NOTIFY editingChanged)
    Q_PROPERTY(ViewController *inputView READ inputView NOTIFY inputViewChanged)
public:
    enum class Author { Writer, Owner };
    // Gives the edit that is made in place of the writer's, or none. It sees the text as it was before.
    using Filter = std::function<std::optional<TextChange>(const TextChange &)>;

    explicit GrowingField(FieldStyle style, QObject *parent = nullptr);
    ~GrowingField() override;

    const FieldStyle &style() const { return m_style; }
    // The text stays as it is, whatever the new rules say.
    void setStyle(FieldStyle style);
    QString text() const { return m_text; }
    // What an input method shows in the field and has not yet made part of the text.
    QString composing() const { return m_composing; }
    // Where the selection begins. It stays when the editing ends.
    int caret() const { return m_caret; }
    double textHeight() const { return m_textHeight; }
    double height() const { return m_height; }
    bool canSend() const;

    QString placeholder() const { return m_placeholder; }
    void setPlaceholder(const QString &placeholder);
    void setFilter(Filter filter) { m_filter = std::move(filter); }

    // The owner's edits, to which no rule applies. Each leaves the caret behind what it inserted.
    // Former versions kept whole books as unsent words: of such a text the field takes the beginning.
    void setText(const QString &text);
    void replace(const TextChange &change);
    void insertAtCaret(const QString &text);
    void append(const QString &text);
    void setCaret(int caret);
    // The delete key of a pad: the last character or code goes, wherever the caret is.
    void deleteAtEnd();
    // A send button: what is being composed is sent too. Emptying the field is left to the owner.
    void send();

    void becomeFirstResponder();
    bool isFirstResponder() const { return m_editing; }
    // The text stays, with what was being composed.
    void resignFirstResponder();
    void commitComposition();
    // Stands in the keyboard's place while somebody writes here.
    ViewController *inputView() const { return m_inputView; }
    void setInputView(ViewController *view);

    // For the view: what it holds after an edit that ended at the caret. It takes back what is refused.
    Q_INVOKABLE void edited(const QString &text, int caret, const QString &composing = {});
    Q_INVOKABLE void selectionMoved(int start, int textLength);
    // Whether the key is used up, and breaks no line.
    Q_INVOKABLE bool returnPressed(bool repeated = false);
    // Asked at a press into the field, and by `becomeFirstResponder`.
    Q_INVOKABLE virtual bool mayBeginEditing() { return true; }

Q_SIGNALS:
    // Every edit, in their order, with its range in the text before it. The text has it already.
    void changed(const TextChange &change, GrowingField::Author author);
    // After the edits that belong together.
    void textChanged();
    void composingChanged();
    void caretChanged();
    void heightChanged();
    // The length rule has refused or cut what the writer added.
    void tooLong();
    void sendWanted(const QString &text);
    void editingChanged();
    void styleChanged();
    void placeholderChanged();
    void inputViewChanged();
    // For the view: it is to show this text and caret; to take the keys.
    void showWanted();
    void focusWanted();

protected:
    // Asked by `resignFirstResponder`. A focus that something else takes cannot be held back.
    virtual bool mayEndEditing() { return true; }
    void measure();
    // Until the text is measured again.
    void setHeight(double height);

private:
    TextChange judged(const TextChange &typed) const;
    void write(const TextChange &typed);
    void apply(TextChange change, Author author);
    void moveCaret(qsizetype caret);
    void followKeyboard();

    FieldStyle m_style;
    Filter m_filter;
    QString m_text, m_composing, m_placeholder;
    QPointer<ViewController> m_inputView;
    double m_textHeight = 0, m_height = m_style.heights.around(0);
    int m_caret = 0;
    bool m_editing = false;
    bool m_keyboardWanted = false; // by the owner: counts where no field has the focus
};
