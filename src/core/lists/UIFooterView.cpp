#include "UIFooterView.h"

#include <utility>

QString UIFooterView::title() const
{
    if (m_state == State::Loading) return QStringLiteral("加载中...");
    return m_state == State::Finished ? QStringLiteral("已是最后一页") : QStringLiteral("加载更多");
}

void UIFooterView::press()
{
    if (m_state != State::Finished && m_pressed) m_pressed();
}

void UIFooterView::enter(State state)
{
    if (std::exchange(m_state, state) != state) Q_EMIT changed();
}
