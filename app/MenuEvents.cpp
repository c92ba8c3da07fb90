#include "MenuEvents.h"

#include "AppDelegate.h"

MenuEvents::MenuEvents(AppDelegate &app) : QObject(&app), m_app(app) {}
