#pragma once

#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>

// The app's icon and version, and the ways to the feedback conversation and to the publisher's card.
class aboutViewController : public ViewController
{
    Q_OBJECT
    QML_NAMED_ELEMENT(AboutScreen)
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QString version READ version CONSTANT)
public:
    aboutViewController();

    CustomNav *nav() const { return m_nav; }
    QString version() const;

    // Asks for the login first.
    Q_INVOKABLE void tapFeedback();
    Q_INVOKABLE void tapPublisher();
    // Asks no service, and no control of the page starts it.
    static void tapCheckUpdates();

private:
    CustomNav *m_nav;
};
