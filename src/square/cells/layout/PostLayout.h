#pragma once

#include "PostPiece.h"

#include <square/cells/PostRow.h>

// Where everything of a row stands, what it reads and where a tap on it leads. The same measured texts give
// the row's height and are drawn.
struct PostLayout
{
    Q_GADGET
    QML_VALUE_TYPE(postLayout)
    Q_PROPERTY(PostPiece icon MEMBER icon)
    Q_PROPERTY(PostPiece name MEMBER name)
    Q_PROPERTY(PostPiece label MEMBER label)
    Q_PROPERTY(PostPiece day MEMBER day)
    Q_PROPERTY(PostPiece month MEMBER month)
    Q_PROPERTY(PostWords text MEMBER text)
    Q_PROPERTY(PostPiece allContent MEMBER allContent)
    Q_PROPERTY(PostPiece photoArea MEMBER photoArea)
    Q_PROPERTY(PostPiece time MEMBER time)
    Q_PROPERTY(PostPiece sourcesLabel MEMBER sourcesLabel)
    Q_PROPERTY(PostPiece source MEMBER source)
    Q_PROPERTY(PostPiece deleteButton MEMBER deleteButton)
    Q_PROPERTY(PostPiece bubble MEMBER bubble)
    Q_PROPERTY(bool praised MEMBER praised)
    Q_PROPERTY(PostPiece arrow MEMBER arrow)
    Q_PROPERTY(PostPiece replyArea MEMBER replyArea)
    Q_PROPERTY(PostPiece heart MEMBER heart)
    Q_PROPERTY(PostPiece divider MEMBER divider)
    Q_PROPERTY(PostPiece moreComment MEMBER moreComment)
    Q_PROPERTY(PostPiece separator MEMBER separator)
    Q_PROPERTY(double height MEMBER height)
public:
    // Changes and keeps nothing. Besides the row it reads who the reader is, the clock, and the size of a
    // single photo that is stored already.
    static PostLayout of(const PostRow &row);
    bool operator==(const PostLayout &) const = default;

    // The head. A hot row's title stands as its name; a timeline has a date in the place of the author.
    PostPiece icon, name, label, day, month;

    PostWords text;
    PostPiece allContent;
    PostPiece photoArea;
    QList<PostPiece> photos;
    QList<PostBand> bands;

    // The action row.
    PostPiece time, sourcesLabel, source, deleteButton, bubble;
    bool praised = false; // by the reader

    PostPiece arrow, replyArea, heart, divider;
    QList<PostPiece> praiserNames, praiserIcons;
    QList<PostWords> comments;
    PostPiece moreComment;

    PostPiece separator;
    // What HDNoticeHelper answers for a post of the feed or the detail page.
    double ruledHeight = 0;
    // That, or more where the reply area needs it.
    double height = 0;
};
