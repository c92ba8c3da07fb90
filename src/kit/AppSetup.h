#pragma once

// What every program that shows the phone does before and after it makes its application object.
namespace AppSetup {

void beforeApplication();
void afterApplication();

} // namespace AppSetup
