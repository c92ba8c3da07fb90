#include "AuthenticationViewController.h"

AuthenticationViewController::AuthenticationViewController(const QString &) {}
