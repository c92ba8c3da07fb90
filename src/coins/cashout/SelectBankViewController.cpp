#include "SelectBankViewController.h"

SelectBankViewController::SelectBankViewController(const GMInitParameters &) {}
