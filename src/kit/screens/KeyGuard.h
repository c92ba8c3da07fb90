#pragma once

#include <QPointer>
#include <QQuickItem>

class PhoneWindow;
class QQuickView;

// Nobody writes where he does not see it: keys, and what an input method composes, do not reach what lies
// under an alert, a waiting sign or another screen, even one that leaves parts of the window free.
class KeyGuard : public QObject
{
public:
    // Guards the window as long as that lives.
    KeyGuard(QQuickView *window, const PhoneWindow *phone);

protected:
    bool eventFilter(QObject *receiver, QEvent *event) override;

private:
    void follow(QQuickItem *focus);
    bool mayWrite() const;
    bool holdsBack(const QKeyEvent &key) const;

    const PhoneWindow *m_phone;
    QPointer<QQuickItem> m_focus;
};
