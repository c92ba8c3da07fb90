/*
 * Finds the height of a post's row without a view: a cell type turns the post into a row,
 * PostLayout::of lays it out, and ruledHeight is read from the result. Nothing is kept here
 * between calls, and the layout itself is dropped.
 */
#include "HDNoticeHelper.h"

#include "CellKinds.h"
#include "layout/PostLayout.h"

HDNoticeHelper *HDNoticeHelper::shareInstance()
{
    static HDNoticeHelper helper;
    return &helper;
}

double HDNoticeHelper::getheight(const HDNoticeMain &post) const
{
    return PostLayout::of(HDMicroShareTableViewCell::createCellWith(post)).ruledHeight;
}

double HDNoticeHelper::getLinkHeight(const HDNoticeMain &post) const
{
    return PostLayout::of(HDMicroShareCommentOrLinkCell::createCellWith(post)).ruledHeight;
}

double HDNoticeHelper::getSquareDetailCellheight(const HDNoticeMain &post) const
{
    return PostLayout::of(HDSquareDetailCell::createCellWith(post)).ruledHeight;
}

double HDNoticeHelper::getLinkDetailHeight(const HDNoticeMain &post) const
{
    return PostLayout::of(HDMicroShareCommentOrLinkDetailCell::createCellWith(post)).ruledHeight;
}
