#include "KeptText.h"

#include <core/state/UserControl.h>
#include <kit/Log.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/TextCut.h>
#include <utility>

namespace {

// Never destroyed: holds live in objects that end with the program.
QList<const KeptText *> &holds()
{
    static auto *all = new QList<const KeptText *>;
    return *all;
}

QString defaultsKeyOf(const QString &key) { return u"KeptComment"_s + key; }

QStringList keptUnder(const QString &key)
{
    return UserDefaults::standard().value(defaultsKeyOf(key)).toStringList();
}

// Written at once: the app may be about to end.
void storeUnder(const QString &key, const QStringList &texts)
{
    if (texts == keptUnder(key)) return;
    UserDefaults &defaults = UserDefaults::standard();
    texts.isEmpty() ? defaults.remove(defaultsKeyOf(key)) : defaults.set(defaultsKeyOf(key), texts);
    if (!defaults.synchronize()) qCWarning(moduleLog, "an unsent text could not be written down");
}

} // namespace

KeptText::KeptText() { holds().append(this); }

KeptText::~KeptText() { holds().removeOne(this); }

QString KeptText::claim(const QString &key)
{
    if (!UserControl::hasCerUserLogin()) return key;
    const QString own = key + u'@' + UserControl::userId();
    KeptText left;
    if (const QString words = left.take(key); !words.isEmpty()) left.keep(own, words);
    return own;
}

QString KeptText::take(const QString &key)
{
    release();
    QStringList waiting = keptUnder(key);
    waiting.removeIf([&](const QString &text) { return isHeld(key, text); });
    m_key = key;
    m_texts = waiting;
    return waiting.join(u'\n');
}

// The new text is on the disk before the old ones leave it.
void KeptText::keep(const QString &key, const QString &text)
{
    if (text.trimmed().isEmpty()) return drop();
    const QString held = m_texts.join(u'\n');
    const bool isItsBeginning = held.size() > text.size() && TextCut::forField(held) == text;
    if (isItsBeginning && key == m_key) return;
    if (const QStringList kept = keptUnder(key); !kept.contains(text))
        storeUnder(key, kept + QStringList(text));
    const QString formerKey = std::exchange(m_key, key);
    forget(formerKey, std::exchange(m_texts, {text}));
}

void KeptText::drop() { forget(m_key, std::exchange(m_texts, {})); }

bool KeptText::isHeld(const QString &key, const QString &text)
{
    return std::ranges::any_of(
        holds(), [&](const KeptText *hold) { return hold->m_key == key && hold->m_texts.contains(text); });
}

// The same words may be on their way twice: they stay for whoever still holds them.
void KeptText::forget(const QString &key, const QStringList &texts)
{
    if (texts.isEmpty()) return;
    QStringList kept = keptUnder(key);
    kept.removeIf([&](const QString &text) { return texts.contains(text) && !isHeld(key, text); });
    storeUnder(key, kept);
}
