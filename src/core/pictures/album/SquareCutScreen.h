#pragma once

#include <QImage>
#include <kit/screens/ViewController.h>

// A photo behind a square opening: the reader moves and enlarges it, and takes what the opening shows. The
// photo always fills the opening. The owner closes the screen.
class SquareCutScreen : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QVariant picture READ picture NOTIFY pictureChanged)
    Q_PROPERTY(bool ready READ isReady NOTIFY pictureChanged)
    // Both in points of the screen.
    Q_PROPERTY(QRectF opening READ opening CONSTANT)
    Q_PROPERTY(QRectF place READ place NOTIFY placeChanged)
public:
    // `read` gives the photo, off the main thread.
    explicit SquareCutScreen(const std::function<QImage()> &read);

    QVariant picture() const { return m_picture; }
    bool isReady() const { return !m_picture.isNull(); }
    static QRectF opening() { return {0, 104, 320, 320}; }
    QRectF place() const { return m_place; }

    Q_INVOKABLE void moveBy(double x, double y);
    // What lies at that point of the screen stays there.
    Q_INVOKABLE void zoomBy(double factor, const QPointF &at);
    Q_INVOKABLE void choose();
    Q_INVOKABLE void cancel();

Q_SIGNALS:
    void pictureChanged();
    void placeChanged();
    // One of these, once. The square is null when the photo could not be read.
    void cut(const QImage &square);
    void cancelled();

private:
    void show(const QImage &picture);
    void setPlace(QRectF place);

    QImage m_picture;
    QRectF m_place;
    bool m_answered = false;
};
