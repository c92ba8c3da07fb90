/*
 * Splits the two callbacks: the grid gets the one for a chosen target, the sheet keeps the one for
 * cancel, and either may be empty.
 */
#include "TargetSheet.h"

TargetSheet::TargetSheet(const QString &viewFile, const TargetGridStyle &style, SharingDoors::Chosen chosen,
                         std::function<void()> cancelled, QObject *parent)
    : ViewController(viewFile, parent), m_grid(new TargetGrid(style, std::move(chosen), this)),
      m_cancelled(std::move(cancelled))
{
    setTitle(u"分享"_s);
}

void TargetSheet::shareAppCancelClick()
{
    if (m_cancelled) m_cancelled();
}
