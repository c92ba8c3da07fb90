#pragma once

// Ctrl-C and a polite kill end the app as closing its window does, so that it keeps what was being written.
void quitOnSignals();
