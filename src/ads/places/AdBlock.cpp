/*
 * Builds the ad parts that other screens embed: one carousel page, a list of text links, or the
 * rows under an article. Each factory picks a view file and a frame size and hands over the
 * callback for taps. The constructor turns the offers into rows, a tap reaches the callback
 * through open(), and pictures are written into rows that already stand.
 */
#include "AdBlock.h"

#include "AdPictures.h"

#include <kit/Log.h>
#include <kit/text/Values.h>

bool AdRow::isPublic() const { return Values::flag(QVariant(offer.IsPublicAd)); }

AdBlock::AdBlock(const QString &viewFile, const QSizeF &size, const QList<AdNews> &offers, Open open)
    : ViewController(viewFile), m_open(std::move(open))
{
    setFrame({{}, size});
    for (const AdNews &offer : offers) m_rows.append({{.offer = offer, .takesTap = !offer.URL.isEmpty()}});
}

AdBlock *AdBlock::carouselPage(const AdNews &offer, const QString &picture, double height, Open open)
{
    auto *page = new AdBlock(u"News/Ads/CarouselPageView.qml"_s, {320, height}, {offer}, std::move(open));
    page->setPicture(0, picture);
    return page;
}

AdBlock *AdBlock::textLinks(const QList<AdNews> &offers, bool plain, Open open)
{
    // Each link adds 25 to the height and 15 is fixed, so two plain links give a frame of 245 by
    // 65.
    const QSizeF size(plain ? 245 : 255, 25 * int(offers.size()) + 15);
    auto *block = new AdBlock(u"News/Ads/TextLinksView.qml"_s, size, offers, std::move(open));
    block->m_isPlain = plain;
    return block;
}

AdBlock *AdBlock::articleRows(const QList<AdNews> &offers, Open open)
{
    auto *block = new AdBlock(u"News/Ads/ArticleAdsView.qml"_s, {320, 125}, offers, std::move(open));
    for (int index = 0; index < block->m_rows.count(); ++index) {
        AdRow row = block->m_rows.at(index);
        // In an article a public offer takes no tap even when it has an address; the other two
        // kinds of block look at the address alone.
        row.takesTap &= !row.isPublic();
        // The row goes back before its picture is asked for, so that this copy, which has no
        // picture, cannot overwrite one that has arrived.
        block->m_rows.set(index, row);
        block->fetchPicture(index);
    }
    return block;
}

void AdBlock::setPicture(int row, const QString &file)
{
    AdRow pictured = m_rows.at(row);
    pictured.picture = file;
    m_rows.set(row, pictured);
}

// The rows of a block never change their places.
void AdBlock::fetchPicture(int row)
{
    qCDebug(moduleLog, "异步获取获详情页广告图片开始");
    // The block itself is the context, so an answer that comes after its end is dropped and never
    // touches the captured pointer.
    AdPictures::download(m_rows.at(row).offer, this, [this, row](const QString &file) {
        qCDebug(moduleLog, "异步获取获详情页广告图片完成%s", file.isEmpty() ? ",但是图片获取失败了" : "");
        setPicture(row, file);
    });
}

void AdBlock::open(const AdRow &row)
{
    if (row.takesTap) m_open(row.offer);
}
