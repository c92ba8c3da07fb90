#pragma once

#include <QUrl>
#include <kit/screens/ViewController.h>

// The launch image, which fades into the screen that it brings. It asks the platform for the start picture
// and the colour theme of the next start.
class LaunchImageTransition : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QUrl startPicture READ startPicture CONSTANT)
    Q_PROPERTY(bool presenting READ isPresenting NOTIFY presented)
public:
    explicit LaunchImageTransition(ViewController *screen);

    // What an earlier start has fetched; none: the app's own launch image.
    static QUrl startPicture();
    // The screen stands under the image.
    bool isPresenting() const { return !childControllers().isEmpty(); }

Q_SIGNALS:
    void presented();

protected:
    void viewDidLoad() override;
    void viewDidAppear() override;
    void itemMade() override;

private:
    void present();

    QPointer<ViewController> m_screen;
};
