/*
 * Places the panel at the bottom of a screen and switches m_isUp, announcing only real changes.
 * Hiding is left to slideEnded, which reads m_isUp, so a panel raised again during its slide stays
 * visible.
 */
#include "SShareAppView.h"

#include <kit/device/Device.h>

namespace {

double heightOf(const ViewController &screen)
{
    const QQuickItem *view = screen.existingItem();
    return view && view->height() > 0 ? view->height() : Device::values().screen.height();
}

} // namespace

SShareAppView::SShareAppView(SharingDoors::Chosen chosen, QObject *keeper)
    : TargetSheet(
          u"News/Sharing/SharePanelView.qml"_s, TargetGridStyle::closedUp(), std::move(chosen),
          [this] { slideDown(); }, keeper)
{
}

void SShareAppView::slideUp(ViewController *screen)
{
    // On a screen 568 high the top is at 277.5 with two rows of targets and at 377.5 with one.
    setFrame({0, heightOf(*screen) - faceHeight(), fullSize.width(), faceHeight()});
    setHidden(false);
    parentController() == screen ? screen->raiseChild(this) : screen->addChild(this);
    if (!std::exchange(m_isUp, true)) Q_EMIT upChanged();
}

void SShareAppView::slideDown()
{
    if (std::exchange(m_isUp, false)) Q_EMIT upChanged();
    // Without a host no slide is waited for: the panel is hidden at once.
    if (!isHosted()) slideEnded();
}
