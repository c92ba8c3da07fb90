/*
 * Keeps the placeholder's words apart from whether they show, and changes single values of the
 * style by altering a copy and setting that.
 */
#include "NobTextViewInternal.h"

void NobTextViewInternal::setPlaceholder(const QString &placeholder)
{
    m_words = placeholder;
    setDisplayPlaceHolder(m_displayPlaceHolder);
}

void NobTextViewInternal::setPlaceholderColor(const QColor &color)
{
    FieldStyle coloured = style();
    coloured.placeholderColor = color;
    setStyle(coloured);
}

void NobTextViewInternal::setDisplayPlaceHolder(bool display)
{
    m_displayPlaceHolder = display;
    // To the base a hidden placeholder is an empty one; `m_words` keeps the text for later.
    GrowingField::setPlaceholder(display ? m_words : QString());
}

void NobTextViewInternal::setScrollable(bool scrollable)
{
    FieldStyle scrolling = style();
    scrolling.scrolls = scrollable;
    setStyle(scrolling);
}
