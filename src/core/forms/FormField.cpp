/*
 * Holds the text of a form field and lets a filter judge what a person makes of it. The view hands
 * the edited text and caret to edit(), which stores what the filter answers or keeps the old text,
 * and returns the caret's new place. Name, glyph and keyboard hints come from one table indexed by
 * the kind.
 */
#include "FormField.h"

#include <algorithm>

namespace {

struct FieldLook
{
    const char *name;
    const char *glyph;
    Qt::InputMethodHints hints;
};

// In the order of the kinds.
constexpr FieldLook looks[] = {
    {"account", "person", Qt::ImhPreferLatin},
    {"phone", "smartphone", Qt::ImhDialableCharactersOnly},
    {"email", "mail", Qt::ImhEmailCharactersOnly},
    {"picture code", "image", Qt::ImhLatinOnly},
    {"message code", "sms", Qt::ImhDigitsOnly},
    {"password", "lock", Qt::ImhHiddenText | Qt::ImhSensitiveData},
    {"text", "", {}},
    {"number", "", Qt::ImhDigitsOnly},
};

// Behind as many letters and digits as before, whatever a filter has put between them.
qsizetype samePlace(const QString &typed, qsizetype caret, const QString &shown)
{
    if (typed == shown) return caret;
    qsizetype left =
        std::ranges::count_if(typed.left(caret), [](QChar sign) { return sign.isLetterOrNumber(); });
    // Typed "12345" with the caret at 5, shown as "1234 5": five digits are passed, so the place
    // is 6.
    qsizetype place = 0;
    while (left > 0 && place < shown.size()) left -= shown[place++].isLetterOrNumber();
    return place;
}

} // namespace

FormField::FormField(Kind kind, const QString &placeholder, QObject *screen, InputFilter filter)
    : QObject(screen), m_kind(kind), m_placeholder(placeholder), m_filter(std::move(filter))
{
    // Keeps the QML engine's garbage collector from deleting a field that C++ still uses.
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
}

QString FormField::name() const { return QLatin1String(looks[m_kind].name); }

QString FormField::glyph() const { return QLatin1String(looks[m_kind].glyph); }

int FormField::inputHints() const
{
    return looks[m_kind].hints | Qt::ImhNoPredictiveText | Qt::ImhNoAutoUppercase;
}

QString FormField::textWithoutBlanks() const { return text().remove(u' '); }

void FormField::setText(const QString &text)
{
    m_text = text;
    Q_EMIT textChanged();
}

int FormField::edit(const QString &text, int caret)
{
    const std::optional<QString> accepted = m_filter ? m_filter(text) : text;
    setText(accepted.value_or(m_text)); // told in any case: the view shows the old text again
    // A refused edit keeps the caret's distance from the end: "1234" made into "12x34" with the
    // caret at 3 gives 4 - (5 - 3) = 2.
    const qsizetype caretBefore = qMax(0, m_text.size() - (text.size() - caret));
    const qsizetype place = accepted ? samePlace(text, caret, m_text) : caretBefore;
    if (accepted) Q_EMIT edited();
    return int(place);
}
