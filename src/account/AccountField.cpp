#include "AccountField.h"

namespace {

QString withoutBlanks(QString text) { return text.remove(u' '); }

} // namespace

AccountField::AccountField(const Look &look, QObject *screen) : QObject(screen), m_look(look)
{
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
}

QString AccountField::textWithoutBlanks() const { return withoutBlanks(m_text); }

void AccountField::setText(const QString &text)
{
    m_text = text;
    Q_EMIT textChanged();
}

void AccountField::edit(const QString &text)
{
    const qsizetype length = m_look.blanksCount ? text.size() : withoutBlanks(text).size();
    const bool fits = m_look.limit == 0 || length <= m_look.limit;
    setText(fits ? text : m_text); // told in any case: the view shows the old text again
    if (fits) Q_EMIT edited();
}
