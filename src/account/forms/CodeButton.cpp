#include "CodeButton.h"

#include "AccountScreen.h"

namespace {

constexpr int second = 1'000;

} // namespace

CodeButton::CodeButton(const QString &countingText, ViewController *screen)
    : QObject(screen), m_screen(screen), m_countingText(countingText)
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

bool CodeButton::answered(const LoginLibraryReply &reply)
{
    const bool isSent = AccountScreen::succeeded(reply);
    if (!isSent) release();
    if (m_screen->carrier())
        AccountScreen::say(AccountScreen::newsOf(reply, u"短信验证码获取失败，请重新获取"_s));
    return isSent;
}

void CodeButton::updateAuthCodeBtnTitle()
{
    if (--m_timerNum == 0) return release();
    Q_EMIT changed();
}
