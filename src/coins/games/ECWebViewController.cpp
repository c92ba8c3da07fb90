#include "ECWebViewController.h"

ECWebViewController::ECWebViewController(const EarnTask &) {}
