#pragma once

#include <kit/screens/ViewController.h>

// The account screens slide over whoever asked for them, and out again; they use no navigation stack.
namespace ViewAnimationUtil {

// Over the window when no container is given.
void superViewAddSubview(ViewController *superView, ViewController *childView);
void childViewRemoveFormSuperView(ViewController *childView);
// For a screen whose carrier slides out, or that another one slides over: it stays in sight until then, and
// for good when it is asked for again meanwhile.
void removeAfterSlide(ViewController *childView);

} // namespace ViewAnimationUtil
