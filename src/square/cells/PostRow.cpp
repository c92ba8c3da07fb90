/*
 * Chooses, by the kind of post and the place it is shown in, which cell type makes the row. The
 * row carries the post and the variant; its layout is made elsewhere.
 */
#include "PostRow.h"

#include "CellKinds.h"

#include <square/data/HDUserDefault.h>

PostRow PostRow::inFeed(const HDNoticeMain &post)
{
    switch (post.kind()) {
    case Kind::PictureText:
        return HDMicroShareTableViewCell::createCellWith(post);
    case Kind::Link:
        return HDMicroShareCommentOrLinkCell::createCellWith(post);
    case Kind::HotEntries:
        return HDAdvHotTableViewCell::freshCellWithSquareMain(post);
    default:
        // Sets the post alone, so the row keeps the defaults Feed and HotTopic.
        return {post};
    }
}

PostRow PostRow::onDetailPage(const HDNoticeMain &post)
{
    return post.kind() == Kind::PictureText ? HDSquareDetailCell::createCellWith(post)
                                            : HDMicroShareCommentOrLinkDetailCell::createCellWith(post);
}

QList<PostRow> PostRow::inTimeline(const QList<HDNoticeMain> &posts)
{
    QList<PostRow> rows;
    // The post alone cannot tell whether it is the first of its day, so each row is made from the
    // list and an index.
    for (qsizetype index = 0; index < posts.size(); ++index)
        rows << ParticularTableViewCell::createCellWith(posts, index);
    return rows;
}

const HDNoticePraise *PostRow::readersPraise() const { return post.praiseBy(HDUserDefault::userId()); }
