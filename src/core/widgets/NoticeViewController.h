#pragma once

#include "CustomNav.h"

#include <kit/screens/ViewController.h>

// Stands in the place of a module that this app does not have, and says so.
class NoticeViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
public:
    explicit NoticeViewController(const QString &title);

    CustomNav *nav() const { return m_nav; }

private:
    void back();

    CustomNav *m_nav;
};
