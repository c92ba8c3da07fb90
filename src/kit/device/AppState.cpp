/*
 * Turns the application state of Qt, or a pretended one, into two notifications: became active and
 * resigns active. Both sources lead to announceState, which compares with wasInFront and posts
 * only when the front was gained or lost. The connections to Qt are made once, when the first
 * listener registers.
 */
#include "AppState.h"

#include <QGuiApplication>
#include <QWindow>
#include <kit/NotificationCenter.h>

namespace {

constexpr NotificationName becameActive{"ApplicationDidBecomeActive"};
constexpr NotificationName resignsActive{"ApplicationWillResignActive"};

std::optional<AppState::State> pretended;
bool wasInFront = false; // what the listeners last heard

bool isInFront() { return AppState::now() == AppState::State::Active; }

void announceState()
{
    // Inactive and Background both count as not in front, so a change between them is not
    // announced.
    if (std::exchange(wasInFront, isInFront()) == isInFront()) return;
    NotificationCenter::instance().post(wasInFront ? becameActive : resignsActive);
}

void listenToState(NotificationName moment, QObject *context, const std::function<void()> &action)
{
    static bool watching = false;
    if (!std::exchange(watching, true)) {
        // Starts from the present state, so that the first change is measured against it and not
        // against the initial false.
        wasInFront = isInFront();
        QObject::connect(qGuiApp, &QGuiApplication::applicationStateChanged, announceState);
        QObject::connect(qGuiApp, &QCoreApplication::aboutToQuit,
                         [] { NotificationCenter::instance().post(resignsActive); });
    }
    NotificationCenter::instance().observe(moment, context, [action](const Notification &) { action(); });
}

} // namespace

namespace AppState {

State now()
{
    if (pretended) return *pretended;
    return QGuiApplication::applicationState() == Qt::ApplicationActive ? State::Active : State::Background;
}

void pretend(std::optional<State> state)
{
    pretended = state;
    announceState();
}

void whenBecameActive(QObject *context, const std::function<void()> &action)
{
    listenToState(becameActive, context, action);
    // Queued, so the action does not run inside the caller's own call, and it is dropped if the
    // context is destroyed first.
    if (wasInFront) QMetaObject::invokeMethod(context, action, Qt::QueuedConnection);
}

void whenResignsActive(QObject *context, const std::function<void()> &action)
{
    listenToState(resignsActive, context, action);
}

void open(const std::function<void()> &action)
{
    // While the action runs, now() returns Inactive, which lets it tell an opening from ordinary
    // use.
    const auto before = std::exchange(pretended, State::Inactive);
    action();
    // Restored without an announcement: listeners hear of the front when the state really changes
    // after the windows are activated.
    pretended = before;
    const auto windows = QGuiApplication::topLevelWindows();
    for (QWindow *window : windows) {
        if (!window->isVisible()) continue;
        if (window->windowState() == Qt::WindowMinimized) window->showNormal();
        window->requestActivate();
    }
}

} // namespace AppState
