/*
 * Shows each coin toast through one shared object, whose QPointer turns null by itself once the
 * Hud is deleted, so hiding an expired toast is harmless.
 */
#include "NrtAnimationsView.h"

NrtAnimationsView &NrtAnimationsView::sharNrtAnimationsView()
{
    static NrtAnimationsView toast;
    return toast;
}

void NrtAnimationsView::showInfo(qint64 coins)
{
    NrtAnimationsView &toast = sharNrtAnimationsView();
    toast.remove();
    toast.m_shown =
        Hud::show({.text = u"+%1"_s.arg(coins), .lifetime = 2'000, .view = u"News/Chat/AdCoinsToast.qml"_s});
}

void NrtAnimationsView::remove()
{
    if (m_shown) m_shown->hide();
    m_shown = nullptr;
}
