#pragma once

#include "ViewController.h"

#include <QQmlListProperty>

// A stack of screens; the topmost is seen. Its view mirrors the stack with the phone's sliding transitions.
class NavigationController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    // Read once, when the view is built; afterwards the signals tell what changes.
    Q_PROPERTY(QQmlListProperty<ViewController> stack READ stack CONSTANT)
public:
    explicit NavigationController(ViewController *root, QObject *parent = nullptr);
    ~NavigationController() override;

    void push(ViewController *screen, bool animated = true);
    // Does nothing when only the root is left.
    void pop(bool animated = true);
    void popTo(ViewController *screen, bool animated = true);
    void popToRoot(bool animated = true) { popTo(root(), animated); }

    ViewController *root() const { return m_screens.value(0); }
    ViewController *top() const { return m_screens.isEmpty() ? nullptr : m_screens.last(); }
    const QList<ViewController *> &screens() const { return m_screens; }

    void letGo(ViewController *screen) override;
    Q_INVOKABLE void transitionEnded();

Q_SIGNALS:
    void pushed(ViewController *screen, bool animated);
    void popped(int depth, bool animated);

protected:
    QList<ViewController *> shownScreens() const override;

private:
    QQmlListProperty<ViewController> stack();
    void changeTop(ViewController *before, ViewController *now, bool animated);

    QList<ViewController *> m_screens;
    QPointer<ViewController> m_leaving;
    QPointer<ViewController> m_arriving;
};
