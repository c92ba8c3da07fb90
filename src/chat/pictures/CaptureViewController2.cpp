/*
 * Previews one photo, scaled to fit the view, and hands its path on when the reader confirms.
 */
#include "CaptureViewController2.h"

#include <kit/look/Photos.h>
#include <kit/screens/NavigationController.h>

CaptureViewController2::CaptureViewController2(const QString &image)
    : ViewController(u"News/Chat/CaptureView.qml"_s),
      m_nav(CustomNav::commonCustomNav({}, this, {[this] { goBack(); }}, {[this] { send(); }, u"发送"_s})),
      m_image(image), m_size(Photos::sizeOf(image))
{
}

QSizeF CaptureViewController2::shownSize(double viewHeight) const
{
    // A photo of 1240 x 800 in a view 470 high gets a room of 310 x 400 and is shown at 310 x 200;
    // one of 100 x 50 stays as it is.
    const QSizeF room(310, qMax(0.0, viewHeight - 70));
    return m_size.scaled(m_size.boundedTo(room), Qt::KeepAspectRatio);
}

void CaptureViewController2::goBack()
{
    if (isOnTop()) navigationController()->pop();
}

void CaptureViewController2::send()
{
    // The flag is set only while the screen is on top, so a tap that comes too early does not use
    // up the one sending.
    if (isOnTop() && !std::exchange(m_hasPassed, true)) Q_EMIT passImage2(m_image);
}
