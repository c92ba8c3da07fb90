#pragma once

#include <kit/ViewController.h>

// The launch image, which fades into the screen that it brings.
class LaunchImageTransition : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
public:
    explicit LaunchImageTransition(ViewController *screen);

protected:
    void viewDidAppear() override;

private:
    QPointer<ViewController> m_screen;
};
