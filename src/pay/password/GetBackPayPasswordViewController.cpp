#include "GetBackPayPasswordViewController.h"

GetBackPayPasswordViewController::GetBackPayPasswordViewController(const QColor &color)
{
    describe({.color = color});
}
