#include "BubblePhotoView.h"

#include <QPainter>

void BubblePhotoView::setPictures(BubblePictures *pictures)
{
    if (m_pictures) m_pictures->disconnect(this);
    m_pictures = pictures;
    if (!pictures) return;
    connect(pictures, &BubblePictures::decoded, this, [this](const QString &key) {
        if (key == m_photo.key) repaint();
    });
}

void BubblePhotoView::setPhoto(const BubblePhoto &photo)
{
    if (std::exchange(m_photo, photo) != photo) repaint();
}

void BubblePhotoView::paint(QPainter &painter, double, double)
{
    if (m_pictures) painter.drawImage(boundingRect(), m_pictures->picture(m_photo, size()));
}
