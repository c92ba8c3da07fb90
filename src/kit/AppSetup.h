#pragma once

#include <functional>

// What every program that shows the phone does before and after it makes its application object.
namespace AppSetup {

void beforeApplication();
void afterApplication();

// Does work that needs no QML, while other threads read what the first screen will need: the list of fonts,
// and Qt's QML modules.
void whilePreparingScreens(const std::function<void()> &work);

} // namespace AppSetup
