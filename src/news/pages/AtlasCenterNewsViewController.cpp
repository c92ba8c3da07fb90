#include "AtlasCenterNewsViewController.h"

#include <kit/screens/NavigationController.h>

void AtlasCenterNewsViewController::delay()
{
    // Viewers belong to another module: they are known by being of the same class as the topmost one.
    NavigationController *navigation = navigationController();
    if (!navigation) return;
    const QMetaObject *viewer = navigation->top()->metaObject();
    const auto carriesThisPage = [this](const ViewController *screen) {
        const ViewController *carrier = this;
        while (carrier && carrier != screen) carrier = carrier->parentController();
        return carrier != nullptr;
    };
    while (navigation->top()->metaObject() == viewer && !carriesThisPage(navigation->top()))
        navigation->pop(false);
}
