/*
 * Works out once, at construction, which targets are offered and where their buttons go; taps are
 * passed on by tag to m_chosen. The style decides the order, the gaps and the test for QQ.
 */
#include "TargetGrid.h"

namespace {

constexpr int columns = 3;
constexpr double columnStep = 104, firstRow = 13, rowStep = 93;

// WeChat stays even without its key.
bool isOffered(const ShareTarget &target, const TargetGridStyle &style)
{
    if (target.type == ShareType::Weibo) return ShareTargets::isHaveLegalAppkey(target.type);
    const bool needsQQ = target.type == ShareType::QQ || target.type == ShareType::Qzone;
    const auto schemes = ShareTargets::schemes();
    // Without schemes QQ and Qzone stay. A scheme beginning with QQ_ drops them in both styles,
    // one beginning with QQ1 only in closedUp.
    return !needsQQ || !schemes || !schemes->qq.startsWith(style.unsetQQPrefix);
}

QList<TargetPlace> laidOut(const TargetGridStyle &style)
{
    QList<ShareTarget> targets = ShareTargets::all();
    if (style.swapsFirstTwo) targets.swapItemsAt(0, 1);
    QList<TargetPlace> places;
    for (int index = 0; index < targets.size(); ++index) {
        const ShareTarget &target = targets.at(index);
        if (!isOffered(target, style)) continue;
        // If the third target is not offered, the fourth takes cell 2 when closing up, at 229, 13;
        // otherwise it keeps cell 3, which starts the second row at 28.75, 106.
        const int cell = style.closesUp ? int(places.size()) : index;
        const QPointF position(style.firstColumn + cell % columns * columnStep,
                               firstRow + cell / columns * rowStep);
        places.append({target.tag, target.title, target.icon, position});
    }
    return places;
}

} // namespace

TargetGrid::TargetGrid(const TargetGridStyle &style, SharingDoors::Chosen chosen, QObject *parent)
    : QObject(parent), m_captionColor(style.captionColor), m_chosen(std::move(chosen))
{
    m_places.replace(laidOut(style));
}

bool TargetGrid::hasSecondRow() const { return m_places.count() > columns; }

void TargetGrid::shareButtonClick(int tag)
{
    if (m_chosen) m_chosen(tag);
}
