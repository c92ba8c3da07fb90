/*
 * Turns three states into a caption and two flags; a real change emits the one signal that
 * refreshes them.
 */
#include "UIFooterView.h"

#include <utility>

QString UIFooterView::title() const
{
    if (m_state == State::Loading) return u"加载中..."_s;
    return m_state == State::Finished ? u"已是最后一页"_s : u"加载更多"_s;
}

void UIFooterView::press()
{
    if (m_state != State::Finished && m_pressed) m_pressed();
}

void UIFooterView::enter(State state)
{
    if (std::exchange(m_state, state) != state) Q_EMIT changed();
}
