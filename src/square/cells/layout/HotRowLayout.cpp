/*
 * Lays out a row of entries as a title with one band below it for each entry, at fixed steps down
 * a row 320 wide.
 */
#include "HotRowLayout.h"

#include "PostTexts.h"

#include <QUrl>

namespace {

constexpr double hotStep = 55;

PostBand hotBand(const HDCHotData &entry, int index)
{
    // Entry 1 runs from 80 to 130, which leaves 5 before the next at 135.
    const QRectF frame(19, hotStep * index + 25, 295, 50);
    // An address with another scheme, or none, gives a band without a picture.
    const bool hasPicture = QUrl(entry.photoUrl).scheme() == u"http";
    // With a picture the text begins at 72 and is 239 wide, up to 3 before the edge; without one
    // it begins at 24 and the limit of 245 applies.
    const double left = frame.x() + (hasPicture ? 53 : 5), width = qMin(245.0, frame.right() - 3 - left);
    const QString title = PostTexts::oneLine(entry.title);
    PostBand band{.piece = {frame, title, PostPiece::Tap::HotEntry, index},
                  .title = {{left, frame.y(), width, 35}, title},
                  .description = {{left, frame.y() + 35, width, 15}, PostTexts::oneLine(entry.content)},
                  .titleSize = 12};
    if (hasPicture)
        band.picture = {.frame = {frame.x() + 3, frame.y() + 3, 45, 45}, .address = entry.photoUrl};
    return band;
}

} // namespace

PostLayout hotRowLayout(const QList<HDCHotData> &entries)
{
    if (entries.isEmpty()) return {};
    const QString usualTitle = u"热门应用"_s, title = PostTexts::oneLine(entries.first().label);
    PostLayout layout;
    layout.name = {{19, 4, PostTexts::width(usualTitle, 16, 295, true), 19},
                   title.isEmpty() ? usualTitle : title};
    for (int index = 0; index < entries.size(); ++index) layout.bands << hotBand(entries[index], index);
    // Three entries give 195: the last band ends at 185, and the separator lies at 194.
    layout.height = layout.ruledHeight = hotStep * entries.size() + 30;
    layout.separator = {{0, layout.height - 1, 320, 1}};
    return layout;
}
