/*
 * A hot topic gets an empty layout, hot entries their own, and other kinds run through
 * PostTypesetter.
 */
#include "PostLayout.h"

#include "HotRowLayout.h"
#include "PostTypesetter.h"

PostLayout PostLayout::of(const PostRow &row)
{
    if (row.kind == PostRow::Kind::HotTopic) return {};
    return row.kind == PostRow::Kind::HotEntries ? hotRowLayout(row.post.hotDatas)
                                                 : PostTypesetter(row).layOut();
}
