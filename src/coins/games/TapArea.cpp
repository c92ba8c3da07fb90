/*
 * Sets up a tappable area with its name, frame and action.
 */
#include "TapArea.h"

TapArea::TapArea(const QString &name, const QRectF &frame, std::function<void()> action)
    : ViewController(u"News/Coins/TapAreaView.qml"_s), m_action(std::move(action))
{
    setTitle(name);
    setFrame(frame);
}
