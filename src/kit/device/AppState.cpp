#include "AppState.h"

#include <QGuiApplication>
#include <QWindow>

namespace {

std::optional<AppState::State> pretended;

} // namespace

namespace AppState {

State now()
{
    if (pretended) return *pretended;
    return QGuiApplication::applicationState() == Qt::ApplicationActive ? State::Active : State::Background;
}

void pretend(std::optional<State> state) { pretended = state; }

void open(const std::function<void()> &action)
{
    const auto before = std::exchange(pretended, State::Inactive);
    action();
    pretended = before;
    const auto windows = QGuiApplication::topLevelWindows();
    for (QWindow *window : windows) {
        if (!window->isVisible()) continue;
        if (window->windowState() == Qt::WindowMinimized) window->showNormal();
        window->requestActivate();
    }
}

} // namespace AppState
