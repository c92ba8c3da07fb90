#pragma once

// Joins the modules: fills in the doors through which they open each other's screens.
void wireModules();
