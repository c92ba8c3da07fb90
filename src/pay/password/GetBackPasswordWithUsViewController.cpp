#include "GetBackPasswordWithUsViewController.h"

GetBackPasswordWithUsViewController::GetBackPasswordWithUsViewController(const QColor &, ViewController *) {}
