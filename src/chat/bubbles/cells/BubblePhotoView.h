#pragma once

#include "BubblePictures.h"

#include <QPointer>
#include <core/writing/text/PaintedStrips.h>

// Shows a bubble's picture as soon as it is decoded, and asks for it only when it comes into sight.
class BubblePhotoView : public PaintedStrips
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(BubblePictures *pictures READ pictures WRITE setPictures REQUIRED)
    Q_PROPERTY(BubblePhoto photo READ photo WRITE setPhoto REQUIRED)
public:
    using PaintedStrips::PaintedStrips;

    BubblePictures *pictures() const { return m_pictures; }
    void setPictures(BubblePictures *pictures);
    BubblePhoto photo() const { return m_photo; }
    void setPhoto(const BubblePhoto &photo);

protected:
    void paint(QPainter &painter, double top, double bottom) override;

private:
    QPointer<BubblePictures> m_pictures;
    BubblePhoto m_photo;
};
