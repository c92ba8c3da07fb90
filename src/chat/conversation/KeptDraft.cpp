/*
 * Stores the unsent words under the partner's key and their mentions as one line of JSON under a
 * second key, and puts both back into a field. The line repeats the words, because they are what
 * places the mentions again when the field returns with more than one draft.
 */
#include "KeptDraft.h"

#include "StoredRows.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <chat/input/NobHPGrowingTextView.h>

namespace {

QString mentionsKey(const QString &key) { return u"mentions/"_s + key; }

// A line with the words and their mentions: should two drafts wait, the second stands below the first.
QString lineOf(const QString &words, const QList<SysPresenter> &mentions)
{
    if (mentions.isEmpty()) return {};
    const QJsonObject draft{{u"words"_s, words}, {u"content"_s, StoredRows::mentionsContent(mentions)}};
    return QString::fromUtf8(QJsonDocument(draft).toJson(QJsonDocument::Compact));
}

QList<SysPresenter> mentionsOf(const QString &lines, const QString &words)
{
    QList<SysPresenter> mentions;
    for (const QString &line : lines.split(u'\n')) {
        const QJsonDocument draft = QJsonDocument::fromJson(line.toUtf8());
        // Mention starts count from their own draft. When "Hi @Ann" stands above "Ok @Bob", the
        // second draft's words are found at 8, so its mention moves from 3 to 11.
        const qsizetype place = words.indexOf(draft[u"words"].toString());
        for (SysPresenter mention : StoredRows::mentionsIn(draft[u"content"].toString())) {
            mention.placeAt(place + mention.start.value_or(0));
            mentions << mention;
        }
    }
    return mentions;
}

} // namespace

void KeptDraft::putInto(NobHPGrowingTextView &field, const QString &key)
{
    field.setText(m_words.take(key));
    // The words must be in the field already, for the places are searched in its text.
    field.recallMentions(mentionsOf(m_mentions.take(mentionsKey(key)), field.text()));
}

void KeptDraft::keep(const NobHPGrowingTextView &field, const QString &key)
{
    m_mentions.keep(mentionsKey(key), lineOf(field.text(), field.mentions()));
    m_words.keep(key, field.text());
}

void KeptDraft::drop()
{
    m_words.drop();
    m_mentions.drop();
}

void KeptDraft::release()
{
    m_words.release();
    m_mentions.release();
}
