#pragma once

#include "PostRow.h"

// The cells by their names. Each is a variant and a kind of the one layout, and gives its row.
template <PostRow::Variant variant, PostRow::Kind kind>
struct PostCellKind
{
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
struct HDAdvHotTableViewCell
{
    static PostRow freshCellWithSquareMain(const HDNoticeMain &post);
};

// A post of a user's timeline. It has the date when the post above it is of another day.
struct ParticularTableViewCell
{
    static PostRow createCellWith(const QList<HDNoticeMain> &posts, qsizetype index);
};
