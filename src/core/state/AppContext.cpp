/*
 * Builds the one context at its first request and keeps it until exit.
 */
#include "AppContext.h"

AppContext &AppContext::shared()
{
    static AppContext state;
    return state;
}
