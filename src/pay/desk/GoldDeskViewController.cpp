#include "GoldDeskViewController.h"

GoldDeskViewController::GoldDeskViewController(SharedPayment) {}
