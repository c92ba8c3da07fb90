#include "CodeButton.h"

namespace {

constexpr int second = 1'000;

} // namespace

CodeButton::CodeButton(const QString &countingText, QObject *screen)
    : QObject(screen), m_countingText(countingText)
{
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
    connect(&m_timer, &ClockTimer::fired, this, &CodeButton::updateAuthCodeBtnTitle);
}

QString CodeButton::text() const
{
    return m_timer.isActive() ? m_countingText.arg(m_timerNum) : u"获取验证码"_s;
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
    m_timerNum = seconds;
    m_timer.start(second, true);
    block();
}

void CodeButton::updateAuthCodeBtnTitle()
{
    if (--m_timerNum == 0) return release();
    Q_EMIT changed();
}
