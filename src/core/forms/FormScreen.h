#pragma once

#include "FormField.h"

#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>

// A screen with a bar and fields, shown by FormPage.qml or, with a layout of its own, FormFrame.qml. Its
// buttons wear the colour of its bar.
class FormScreen : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(bool covered READ isCovered NOTIFY coveredChanged)
public:
    FormScreen(const QString &viewFile, const QString &title, const CustomNav::Button &right = {},
               QObject *keeper = nullptr);

    CustomNav *nav() const { return m_nav; }
    // Whether a screen that this one opened lies over it: taps and keys belong to that one.
    virtual bool isCovered() const { return !childControllers().isEmpty(); }
    // No field has the keyboard afterwards.
    void endEditing() { Q_EMIT keyboardUnwanted(); }

    // The colour of the session's face style, which the screens about the reader's account wear.
    static QColor faceColor();

Q_SIGNALS:
    void coveredChanged();
    void keyboardUnwanted();

protected:
    // Pops the screen.
    virtual void backBtnClicked();

private:
    CustomNav *m_nav;
};
