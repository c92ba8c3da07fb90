#pragma once

#include <kit/screens/ViewController.h>

// A place on a screen that can be tapped and shows nothing of its own.
class TapArea : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
public:
    // The name is for people who cannot see what lies below it, and for tests.
    TapArea(const QString &name, const QRectF &frame, std::function<void()> action);

    Q_INVOKABLE void press() { m_action(); }

private:
    std::function<void()> m_action;
};
