#pragma once

#include "CameraScreen.h"

#include <QQuickPaintedItem>

// Shows all that the camera sees, as large as it fits.
class Viewfinder : public QQuickPaintedItem
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(CameraScreen *screen READ screen WRITE setScreen REQUIRED)
public:
    using QQuickPaintedItem::QQuickPaintedItem;

    CameraScreen *screen() const { return m_screen; }
    void setScreen(CameraScreen *screen);

    void paint(QPainter *painter) override;

protected:
    void updatePolish() override;

private:
    QPointer<CameraScreen> m_screen;
    QImage m_picture;
};
