#include "EarnAndExpensesViewController.h"

EarnAndExpensesViewController::EarnAndExpensesViewController(const GMInitParameters &) {}
