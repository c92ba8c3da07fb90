#pragma once

#include <core/forms/FormScreen.h>
#include <kit/screens/NavigationController.h>

// Stands for a screen of another module: it shows its title, and its way back leads out.
class Elsewhere : public FormScreen
{
public:
    explicit Elsewhere(const QString &title) : FormScreen(u"ElsewhereView.qml"_s, title) {}

protected:
    void backBtnClicked() override
    {
        NavigationController *navigation = navigationController();
        if (!navigation) return leaveCarrier();
        navigation->screens().size() > 1 ? navigation->pop() : navigation->leaveCarrier();
    }
};

inline ViewController *elsewhere(const QString &title) { return new Elsewhere(title); }
