#include "CodeButton.h"

CodeButton::CodeButton(const QString &countingText, QObject *screen)
    : QObject(screen), m_countingText(countingText)
{
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
    connect(&m_timer, &ClockTimer::fired, this, &CodeButton::tick);
}

QString CodeButton::text() const
{
    return m_timer.isActive() ? m_countingText.arg(m_seconds) : QStringLiteral("获取验证码");
}

void CodeButton::block()
{
    m_enabled = false;
    Q_EMIT changed();
}

void CodeButton::release()
{
    m_timer.stop();
    m_enabled = true;
    Q_EMIT changed();
}

void CodeButton::countDown(int seconds)
{
    m_seconds = seconds;
    m_timer.start(1'000, true);
    block();
}

void CodeButton::tick()
{
    if (--m_seconds == 0) return release();
    Q_EMIT changed();
}
