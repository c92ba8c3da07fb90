#pragma once

#include "NamedPostCell.h"

// The cells by their names. Each is a variant and a kind of the one layout, and gives its row.
template <PostRow::Variant variant, PostRow::Kind kind>
struct PostCellKind : NamedPostCell
{
    PostCellKind(PostCells *cells, const HDNoticeMain &post) : NamedPostCell(cells, createCellWith(post)) {}

    static PostRow createCellWith(const HDNoticeMain &post) { return {post, variant, kind}; }
    static PostRow createCellWithSquareMain(const HDCSquareMain &stored)
    {
        return createCellWith(HDNoticeMain::HDNoticeMainWithHDCSquareMain(stored));
    }
};

using HDMicroShareTableViewCell = PostCellKind<PostRow::Variant::Feed, PostRow::Kind::PictureText>;
using HDMicroShareCommentOrLinkCell = PostCellKind<PostRow::Variant::Feed, PostRow::Kind::Link>;
using HDSquareDetailCell = PostCellKind<PostRow::Variant::Detail, PostRow::Kind::PictureText>;
using HDMicroShareCommentOrLinkDetailCell = PostCellKind<PostRow::Variant::Detail, PostRow::Kind::Link>;

// A block of recommended apps and advertisements in the feed.
struct HDAdvHotTableViewCell : PostCell
{
    HDAdvHotTableViewCell(PostCells *cells, const HDNoticeMain &post);

    static PostRow freshCellWithSquareMain(const HDNoticeMain &post);
    HDNoticeMain squareMain() const { return row().post; }
    PostPiece hotTypeLabel() const { return layout().name; }
    HDCHotData hotData(int band) const { return squareMain().hotDatas.value(band); }
};

// A post of a user's timeline. It has the date when the post above it is of another day.
struct ParticularTableViewCell : NamedPostCell
{
    ParticularTableViewCell(PostCells *cells, const QList<HDNoticeMain> &posts, qsizetype index)
        : NamedPostCell(cells, createCellWith(posts, index))
    {
    }

    static PostRow createCellWith(const QList<HDNoticeMain> &posts, qsizetype index);
    static QString dateString(const QString &text) { return text; }
    HDOrgUserInfoShortDTO userInfo() const { return notice().userinfo; }
    PostPiece showCommentLabel() const { return layout().label; }

    void contentGestureClicked() { press(layout().text.piece); }
    void commentButtonClicked() { popView(); }
    void setPraiseToDelegate() { clickLeftbtn(); }
    void clickReplayTap() { touch(); }
};
