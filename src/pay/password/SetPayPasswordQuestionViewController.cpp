#include "SetPayPasswordQuestionViewController.h"

SetPayPasswordQuestionViewController::SetPayPasswordQuestionViewController(const QColor &color,
                                                                           std::function<void()> leave)
{
    describe({.color = color, .close = std::move(leave)});
}
