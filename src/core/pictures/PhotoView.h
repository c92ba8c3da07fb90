#pragma once

#include <QObject>
#include <QRectF>
#include <QtQmlIntegration/qqmlintegration.h>
#include <kit/Clock.h>

// One full-screen page of a picture pager, as far as it decides something: what taps do, and where title and
// description stand on the panel at its foot.
class PhotoView : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString title READ title WRITE titleFrameWithTitle NOTIFY titleChanged)
    Q_PROPERTY(double height MEMBER m_height NOTIFY titleChanged)
    Q_PROPERTY(QRectF panel READ panel NOTIFY titleChanged)
    Q_PROPERTY(QRectF titleLabel READ titleLabel NOTIFY titleChanged)
    Q_PROPERTY(QRectF contentText READ contentText NOTIFY titleChanged)
public:
    explicit PhotoView(QObject *parent = nullptr);

    QString title() const { return m_title; }
    void titleFrameWithTitle(const QString &title);
    // The panel on the page, and the two texts on the panel.
    QRectF panel() const;
    QRectF titleLabel() const { return {5, 15, 310, m_twoLines ? 48.0 : 22.0}; }
    QRectF contentText() const;

    // One tap waits a moment, for it may become two.
    Q_INVOKABLE void tapGesture();
    Q_INVOKABLE void didZoom(double zoomScale) { m_zoomScale = zoomScale; }

Q_SIGNALS:
    void titleChanged();
    void zoomWanted(double scale, bool animated);
    void putThekeyboard();
    void hidenBar();

private:
    void doubleTapped();

    QString m_title;
    double m_height = 568;
    bool m_twoLines = false;
    ClockTimer m_secondTap;
    double m_zoomScale = 1;
};
