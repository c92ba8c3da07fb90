#pragma once

#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>

// A last look at a photo of the album before it is sent.
class CaptureViewController2 : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav MEMBER m_nav CONSTANT)
    Q_PROPERTY(QString image MEMBER m_image CONSTANT)
public:
    // The path of the photo's file.
    explicit CaptureViewController2(const QString &image);

    // The photo's size in a view so high. A small one is not enlarged.
    Q_INVOKABLE QSizeF shownSize(double viewHeight) const;

Q_SIGNALS:
    // "发送", once. The owner closes the screen.
    void passImage2(const QString &image);

private:
    void goBack();
    void send();

    CustomNav *m_nav;
    QString m_image;
    QSizeF m_size;
    bool m_hasPassed = false;
};
