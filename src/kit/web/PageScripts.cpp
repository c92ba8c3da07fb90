/*
 * Numbers the scripts that the app runs in a page and matches each result to its callback. Scripts
 * asked for before the first page wait in a list until runEarly(). Start scripts travel apart from
 * these, joined into one text that is sent anew when it changes.
 */
#include "PageScripts.h"

#include <QUuid>

PageScripts::PageScripts(QObject *parent)
    : QObject(parent), m_signature(QUuid::createUuid().toString(QUuid::Id128))
{
    addStartScript(PageText::phoneScript());
}

std::optional<PageText::Word> PageScripts::word(const QString &consoleLine) const
{
    return PageText::word(consoleLine, m_signature);
}

void PageScripts::addStartScript(const QString &script)
{
    m_startScripts.append(script);
    Q_EMIT startScriptsWanted(startScripts());
}

void PageScripts::installStartScripts()
{
    m_holdsStartScripts = false;
    Q_EMIT startScriptsWanted(startScripts());
}

void PageScripts::holdStartScripts(bool held)
{
    if (std::exchange(m_holdsStartScripts, held) != held)
        Q_EMIT startScriptsWanted(held ? QString() : startScripts());
}

void PageScripts::writeText(const GivenText &text)
{
    m_hasPage = true;
    // Ends any hold that was set for the placeholder, so later documents get the start scripts
    // again.
    installStartScripts();
    Q_EMIT writingWanted(PageText::writingScript(text.html(), text.ticket(), startScripts()));
}

void PageScripts::run(const QString &script, QObject *context, Answer answer)
{
    const int number = ++m_count;
    // Registered first, because the answerer below answers within this call. Whether there was a
    // context is kept apart: a deleted one leaves a null pointer that looks like none.
    m_waiting.insert(number, {context, context != nullptr, std::move(answer)});
    if (m_answerer)
        answered(number, m_answerer(script));
    else if (m_hasPage)
        Q_EMIT wanted(number, script);
    else
        m_early.append({number, script});
}

void PageScripts::pageIsGone()
{
    // Before the first page nothing is cleared, so early scripts keep their callbacks.
    if (std::exchange(m_hasPage, false)) m_waiting.clear();
}

void PageScripts::runEarly()
{
    for (const auto &[number, script] : std::exchange(m_early, {})) Q_EMIT wanted(number, script);
}

void PageScripts::answered(int number, const QVariant &value)
{
    // Taking the entry out makes a second answer, or one for a cleared number, do nothing.
    const Waiting waiting = m_waiting.take(number);
    if (waiting.answer && (!waiting.hasContext || waiting.context)) waiting.answer(value);
}
