#include "PushEvents.h"

#include "AppDelegate.h"

PushEvents::PushEvents(AppDelegate &app) : QObject(&app), m_app(app) {}
