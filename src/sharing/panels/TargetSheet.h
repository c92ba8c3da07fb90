#pragma once

#include "TargetGrid.h"

#include <kit/screens/ViewController.h>

// What the panel and the plain sheet have in common: a title, the targets and a cancel button at the bottom
// of a screen. It only reports what was tapped.
class TargetSheet : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(TargetGrid *grid READ grid CONSTANT)
    Q_PROPERTY(double faceHeight READ faceHeight CONSTANT)
public:
    static constexpr QSizeF fullSize{320, 290.5};

    TargetGrid *grid() const { return m_grid; }
    // Of what is seen: less without a second row of targets.
    double faceHeight() const { return fullSize.height() - (m_grid->hasSecondRow() ? 0 : 100); }

    Q_INVOKABLE void shareAppCancelClick();

protected:
    TargetSheet(const QString &viewFile, const TargetGridStyle &style, SharingDoors::Chosen chosen,
                std::function<void()> cancelled, QObject *parent);

private:
    TargetGrid *m_grid;
    std::function<void()> m_cancelled;
};
