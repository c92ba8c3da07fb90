#pragma once

#include "PicturePager.h"

#include <QObject>
#include <QPointer>
#include <QRectF>
#include <QtQmlIntegration/qqmlintegration.h>
#include <kit/Clock.h>

// One full-screen page of a picture pager, as far as it decides something: what taps and pinches do, and
// where title and description stand on the panel at its foot.
class PhotoView : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PicturePager *pager MEMBER m_pager)
    Q_PROPERTY(QSizeF size READ size WRITE setSize NOTIFY layoutChanged)
    Q_PROPERTY(QString title READ title WRITE titleFrameWithTitle NOTIFY layoutChanged)
    Q_PROPERTY(QRectF panel READ panel NOTIFY layoutChanged)
    Q_PROPERTY(QRectF titleLabel READ titleLabel NOTIFY layoutChanged)
    Q_PROPERTY(QRectF contentText READ contentText NOTIFY layoutChanged)
    Q_PROPERTY(double zoom READ zoom NOTIFY zoomChanged)
    Q_PROPERTY(QRectF reach READ reach NOTIFY zoomChanged)
    Q_PROPERTY(bool standsStill READ standsStill NOTIFY zoomChanged)
public:
    explicit PhotoView(QObject *parent = nullptr);

    QSizeF size() const { return m_size; }
    void setSize(const QSizeF &size);
    QString title() const { return m_title; }
    void titleFrameWithTitle(const QString &title);
    // The panel on the page, and the two texts on the panel.
    QRectF panel() const;
    QRectF titleLabel() const { return {5, 15, 310, m_twoLines ? 48.0 : 22.0}; }
    QRectF contentText() const;

    double zoom() const { return m_zoom; }
    // Where on the page the picture's middle may be.
    QRectF reach() const;
    // Enlarged, but neither to be dragged nor to be paged away.
    bool standsStill() const { return m_zoom > 1 && rules().dragsOnlyAfterPinch && !m_pinched; }

    // One tap waits a moment, for it may become two.
    Q_INVOKABLE void tapGesture();
    // Each takes where the picture's middle is, and keeps the point `at` of the page where it is.
    Q_INVOKABLE void zoomTo(double zoom, const QPointF &at, const QPointF &middle);
    Q_INVOKABLE void pinchTo(double zoom, const QPointF &at, const QPointF &middle);
    Q_INVOKABLE void turnWheel(double notches, const QPointF &at, const QPointF &middle);
    Q_INVOKABLE void pinchEnded(double zoomBefore);
    Q_INVOKABLE void reset();

Q_SIGNALS:
    void layoutChanged();
    void zoomChanged();
    void middleMoved(const QPointF &middle);
    void zoomWanted(double scale, bool animated);
    void putThekeyboard();
    void hidenBar();

private:
    const ZoomRules &rules() const;
    void doubleTapped();

    QPointer<PicturePager> m_pager;
    QSizeF m_size{320, 568};
    QString m_title;
    bool m_twoLines = false;
    ClockTimer m_secondTap;
    double m_zoom = 1;
    qsizetype m_step = 0; // how many double taps have enlarged the picture
    bool m_pinched = false;
};
