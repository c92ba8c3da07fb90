#pragma once

#include <core/writing/input/GrowingField.h>

// A growing field whose placeholder can be switched off. Keeping the last line in view, and never scrolling
// past it, is the field's own work.
class NobTextViewInternal : public GrowingField
{
public:
    using GrowingField::GrowingField;

    void setPlaceholder(const QString &placeholder);
    void setPlaceholderColor(const QColor &color);
    // Whether the empty field shows it.
    bool displayPlaceHolder() const { return m_displayPlaceHolder; }
    void setDisplayPlaceHolder(bool display);
    // By finger and wheel. The caret is kept in view all the same.
    void setScrollable(bool scrollable);

private:
    QString m_words;
    bool m_displayPlaceHolder = true;
};
