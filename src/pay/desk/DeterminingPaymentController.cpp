#include "DeterminingPaymentController.h"

DeterminingPaymentController::DeterminingPaymentController(SharedPayment, const QString &) {}
