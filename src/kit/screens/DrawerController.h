#pragma once

#include "ViewController.h"

// A side drawer: a screen in the centre, which moves aside for one on the left.
class DrawerController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(ViewController *center READ center CONSTANT)
    Q_PROPERTY(ViewController *left READ left CONSTANT)
    Q_PROPERTY(int leftWidth READ leftWidth WRITE setLeftWidth NOTIFY widthChanged)
    Q_PROPERTY(bool open READ isOpen NOTIFY openChanged)
public:
    // Without a left screen there is no drawer. Both screens may be kept by somebody else.
    explicit DrawerController(ViewController *center, ViewController *left = nullptr,
                              QObject *parent = nullptr);
    ~DrawerController() override;

    ViewController *center() const { return m_center; }
    ViewController *left() const { return m_left; }
    int leftWidth() const { return m_leftWidth; }
    void setLeftWidth(int width);
    bool isOpen() const { return m_open; }

    // The drawer opens only when the app asks for it; a swipe or a tap on the centre closes it.
    Q_INVOKABLE void openLeft() { setOpen(true); }
    Q_INVOKABLE void close() { setOpen(false); }
    void toggle() { setOpen(!m_open); }

    void letGo(ViewController *screen) override;

Q_SIGNALS:
    void widthChanged();
    void openChanged();

protected:
    QList<ViewController *> shownScreens() const override;

private:
    void setOpen(bool open);

    QPointer<ViewController> m_center;
    QPointer<ViewController> m_left;
    int m_leftWidth = 225;
    bool m_open = false;
};
