#include "PayRequestViewController.h"

PayRequestViewController::PayRequestViewController(SharedPayment, const QVariantMap &) {}
