#include "AddCarNumberController.h"

AddCarNumberController::AddCarNumberController(const GMInitParameters &) {}
