#pragma once

#include <QColor>
#include <kit/screens/ViewController.h>

// Tells every user once that the app hands out red envelopes.
class ZVAdvRedBonusAlert : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QColor skinColor MEMBER m_skinColor CONSTANT)
public:
    // Lays one over the key window, unless the session's user has seen it; tells whether it did.
    static bool showWithSkinColor(const QColor &color);

    // Leads a visitor to the login.
    Q_INVOKABLE void commitAction();
    Q_INVOKABLE void close();

private:
    explicit ZVAdvRedBonusAlert(const QColor &skinColor);

    QColor m_skinColor;
    bool m_isClosing = false;
};
