#include "CashViewController.h"

CashViewController::CashViewController(const GMInitParameters &) {}
