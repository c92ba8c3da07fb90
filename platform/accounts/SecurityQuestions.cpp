/*
 * Keeps the question texts in the store and hands the answers to Accounts as numbered passwords,
 * "Answer 0", "Answer 1" and so on. set and areAnswered must number and normalise answers in the
 * same way, or right answers would no longer match.
 */
#include "platform/accounts/SecurityQuestions.h"

#include "platform/accounts/People.h"

namespace platform {

namespace {

QString memberOfAnswer(qsizetype number) { return "Answer " + QString::number(number); }
QString plain(const QString &answer) { return answer.trimmed().toLower(); }

QStringList texts(const QJsonValue &list) { return list.toVariant().toStringList(); }

} // namespace

SecurityQuestions::SecurityQuestions(World &world) : m_world(world)
{
    for (const QJsonValue ready : contentFile("accounts/people")["accounts"].toArray()) {
        const QString userId = personIdOf(ready["name"].toString());
        // Questions already in the store win over the content file, so a restart does not undo
        // them.
        if (ready["questions"].isArray() && of(userId).isEmpty())
            set(userId, texts(ready["questions"]), texts(ready["answers"]));
    }
}

QStringList SecurityQuestions::of(const QString &userId) const
{
    return texts(m_world.store.list("questions", userId));
}

void SecurityQuestions::set(const QString &userId, const QStringList &questions, const QStringList &answers)
{
    // The questions are stored after their answers, so of() does not name a question whose answer
    // is still to be saved.
    for (qsizetype number = 0; number < questions.size(); ++number)
        m_world.the<Accounts>().setPassword(userId, plain(answers.value(number)), memberOfAnswer(number));
    m_world.store.put("questions", userId, QJsonArray::fromStringList(questions));
}

bool SecurityQuestions::areAnswered(const QString &userId, const QStringList &answers) const
{
    // The stored questions decide how many answers are checked: a missing one is compared as an
    // empty text, a surplus one is ignored.
    const qsizetype count = of(userId).size();
    for (qsizetype number = 0; number < count; ++number)
        if (!m_world.the<Accounts>().isPassword(userId, plain(answers.value(number)), memberOfAnswer(number)))
            return false;
    // Without questions the loop checks nothing, and this keeps that from counting as success.
    return count > 0;
}

} // namespace platform
