#include "SessionEvents.h"

#include "AppDelegate.h"

SessionEvents::SessionEvents(AppDelegate &app) : QObject(&app), m_app(app) {}
