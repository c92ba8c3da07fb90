#include "GPSetPassWordViewController.h"

GPSetPassWordViewController::GPSetPassWordViewController(const QString &, const QColor &,
                                                         std::function<void()>)
{
}
