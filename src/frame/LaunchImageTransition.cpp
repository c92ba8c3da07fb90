#include "LaunchImageTransition.h"

#include <QTimer>

LaunchImageTransition::LaunchImageTransition(ViewController *screen)
    : ViewController(QStringLiteral("News/Frame/LaunchImageView.qml")), m_screen(screen)
{
}

void LaunchImageTransition::viewDidAppear()
{
    // After the first frame, so that people see the image before the home screen is built.
    QTimer::singleShot(0, this, [this] {
        if (m_screen && !m_screen->carrier()) addChild(m_screen, ScreenList::Slide::Fade);
    });
}
