/*
 * Makes the one shared AppState when it is first asked for.
 */
#include "AppState.h"

AppState &AppState::shared()
{
    static AppState state;
    return state;
}
