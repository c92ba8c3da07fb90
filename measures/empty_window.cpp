// What the app's start is measured against: Qt Quick and nothing else.
#include "EmptyWindow.h"

int main(int argc, char **argv) { return EmptyWindow::show(argc, argv); }
