/*
 * Makes the rows for hot entries and for a user's timeline, where a row's date depends on the post
 * above it.
 */
#include "CellKinds.h"

HDAdvHotTableViewCell::HDAdvHotTableViewCell(PostCells *cells, const HDNoticeMain &post)
{
    setCells(cells);
    setRow(freshCellWithSquareMain(post));
}

PostRow HDAdvHotTableViewCell::freshCellWithSquareMain(const HDNoticeMain &post)
{
    return {post, PostRow::Variant::Feed, PostRow::Kind::HotEntries};
}

PostRow ParticularTableViewCell::createCellWith(const QList<HDNoticeMain> &posts, qsizetype index)
{
    const auto dayOfYear = [&](qsizetype at) { return posts[at].sendtime.mid(5, 5); }; // "MM-dd"
    const HDNoticeMain &post = posts[index];
    // The index must lie within the list. Kinds other than PictureText are shown as Link, and the
    // first row has a date without looking above.
    return {.post = post,
            .variant = PostRow::Variant::Timeline,
            .kind =
                post.kind() == PostRow::Kind::PictureText ? PostRow::Kind::PictureText : PostRow::Kind::Link,
            .showsDate = index == 0 || dayOfYear(index) != dayOfYear(index - 1)};
}
