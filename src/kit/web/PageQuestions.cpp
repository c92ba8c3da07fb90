/*
 * Shows a page's alerts and questions and sends each result back through answered(). Alerts are
 * answered at once and may pile up, while a question is answered when a button is pressed or
 * takeBack() withdraws it. Both can offer a further button that silences the page until
 * unsilence().
 */
#include "PageQuestions.h"

void PageQuestions::ask(int kind, const QString &message, const QString &text)
{
    constexpr int questionsWithoutWayOut = 2;
    // Even a silenced page gets an answer, because its script may be waiting for one.
    if (m_isSilenced) return Q_EMIT answered(false, {});
    if (kind == 0) {
        showAlert(message);
        return Q_EMIT answered(true, {});
    }
    constexpr int yes = 1;
    QStringList buttons{u"取消"_s, u"确定"_s};
    // The third question since unsilence() is the first with this button. Its index 2 lies above
    // yes, so it silences the page and also counts as a refusal.
    if (++m_asked > questionsWithoutWayOut) buttons += u"不再提示"_s;
    const QList<Alert::Field> fields =
        kind == 2 ? QList<Alert::Field>{{{}, false, text}} : QList<Alert::Field>();
    m_question = Alert::show(
        {}, message, buttons, this,
        [this](int button) {
            m_isSilenced = button > yes;
            Q_EMIT answered(button == yes, m_question ? m_question->fieldText(0) : QString());
        },
        fields);
}

// Nothing holds back a script that alerts without end: only so many stand at once, and a pile has a way out.
void PageQuestions::showAlert(const QString &message)
{
    constexpr int openWithoutWayOut = 2, mostOpen = 8;
    // Closed alerts leave null pointers behind, which would otherwise count towards the limits.
    m_alerts.removeAll(nullptr);
    if (m_alerts.size() >= mostOpen) return;
    QStringList buttons{u"确定"_s};
    if (m_alerts.size() >= openWithoutWayOut) buttons += u"不再提示"_s;
    // The list is copied before the new alert joins it, so the handler dismisses only the older
    // ones. The guarded pointer is needed because alerts can outlive this object.
    const auto pressed = [questions = QPointer(this), earlier = m_alerts](int button) {
        if (button == 0) return;
        if (questions) questions->m_isSilenced = true;
        for (Alert *alert : earlier)
            if (alert) alert->dismiss();
    };
    m_alerts += Alert::show(u"提示信息"_s, message, buttons, nullptr, pressed);
}

void PageQuestions::takeBack()
{
    if (!m_question) return;
    m_question->dismiss();
    m_question = nullptr;
    Q_EMIT answered(false, {});
}

void PageQuestions::unsilence()
{
    m_asked = 0;
    m_isSilenced = false;
}
