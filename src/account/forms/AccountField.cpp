#include "AccountField.h"

namespace {

struct Look
{
    const char *name;
    const char *glyph;
    Qt::InputMethodHints hints;
};

// In the order of the kinds.
constexpr Look looks[] = {
    {"account", "person", Qt::ImhPreferLatin},
    {"phone", "smartphone", Qt::ImhDialableCharactersOnly},
    {"email", "mail", Qt::ImhEmailCharactersOnly},
    {"picture code", "image", Qt::ImhLatinOnly},
    {"message code", "sms", Qt::ImhDigitsOnly},
    {"password", "lock", Qt::ImhHiddenText | Qt::ImhSensitiveData},
};

QString withoutBlanks(QString text) { return text.remove(u' '); }

} // namespace

AccountField::AccountField(Kind kind, const QString &placeholder, QObject *screen, int limit)
    : QObject(screen), m_kind(kind), m_placeholder(placeholder), m_limit(limit)
{
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
}

QString AccountField::name() const { return QLatin1String(looks[m_kind].name); }

QString AccountField::glyph() const { return QLatin1String(looks[m_kind].glyph); }

int AccountField::inputHints() const
{
    return looks[m_kind].hints | Qt::ImhNoPredictiveText | Qt::ImhNoAutoUppercase;
}

QString AccountField::textWithoutBlanks() const { return withoutBlanks(m_text); }

void AccountField::setText(const QString &text)
{
    m_text = text;
    Q_EMIT textChanged();
}

void AccountField::edit(const QString &text)
{
    const qsizetype length = m_kind == Phone ? withoutBlanks(text).size() : text.size();
    const bool fits = m_limit == anyLength || length <= m_limit;
    setText(fits ? text : m_text); // told in any case: the view shows the old text again
    if (fits) Q_EMIT edited();
}
