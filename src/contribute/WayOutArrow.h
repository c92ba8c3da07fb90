#pragma once

#include <kit/screens/ViewController.h>

// A back arrow in the corner of a screen that has no bar.
class WayOutArrow : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
public:
    explicit WayOutArrow(QObject *parent) : ViewController(u"News/Contribute/WayOutArrowView.qml"_s, parent)
    {
        setFrame({0, 20, 52, 52});
    }

Q_SIGNALS:
    void tapped();
};
