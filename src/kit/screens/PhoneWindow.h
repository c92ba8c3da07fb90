#pragma once

#include "ViewController.h"

#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>

class QQuickView;

// The phone's window: a root screen that can be replaced, screens laid over it in order, and above them all
// toasts and alerts.
class PhoneWindow : public QObject, public ScreenCarrier
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("The window is made in C++")
    Q_PROPERTY(ViewController *root READ root NOTIFY rootChanged)
    Q_PROPERTY(ScreenList *overlays READ overlayList CONSTANT)
    Q_PROPERTY(HudList *huds READ huds CONSTANT)
    Q_PROPERTY(AlertCenter *alerts READ alerts CONSTANT)
public:
    explicit PhoneWindow(QObject *parent = nullptr);
    ~PhoneWindow() override;

    // The window that people see now; none before it is shown.
    static PhoneWindow *key();

    ViewController *root() const { return m_root; }
    void setRoot(ViewController *root);

    void lay(ViewController *screen, ScreenList::Slide slide = ScreenList::Slide::None);
    void remove(ViewController *screen, ScreenList::Slide slide = ScreenList::Slide::None);
    void raise(ViewController *screen) { m_overlays.raise(screen); }
    QList<ViewController *> overlays() const { return m_overlays.screens(); }
    ScreenList *overlayList() { return &m_overlays; }
    HudList *huds() { return &m_huds; }
    AlertCenter *alerts() { return &AlertCenter::instance(); }

    // Whether a waiting sign keeps taps and keys away from there.
    bool isHeldAt(const QPointF &place) const;

    // Makes this the key window; the root appears now.
    void makeKeyAndVisible();
    // Builds the native window around this one; the caller owns and shows it.
    QQuickView *makeView();

    void letGo(ViewController *screen) override;

Q_SIGNALS:
    void rootChanged();

private:
    QPointer<ViewController> m_root;
    ScreenList m_overlays;
    HudList m_huds;
    bool m_visible = false;
};
