#pragma once

#include "PostLayout.h"

// Sets one post from top to bottom, for PostLayout::of. Where the variants differ, the step says so.
class PostTypesetter
{
public:
    explicit PostTypesetter(const PostRow &row);

    PostLayout layOut();

private:
    using Tap = PostPiece::Tap;
    // The column beside the icon.
    static constexpr double left = 50, columnWidth = 263;
    static constexpr qsizetype shownComments = 5, shownPhotos = 9, iconsInLine = 5;

    bool inFeed() const { return m_row.variant == PostRow::Variant::Feed; }
    bool onDetailPage() const { return m_row.variant == PostRow::Variant::Detail; }
    bool inTimeline() const { return m_row.variant == PostRow::Variant::Timeline; }
    bool isLink() const { return m_row.kind == PostRow::Kind::Link; }
    bool hasReplies() const { return !m_post.supports.isEmpty() || !m_post.comments.isEmpty(); }

    // PostBody.cpp
    void setAuthor();
    void setNameWithLabel();
    void setDate();
    void setText();
    double mediaTop() const;
    void setPhotos();
    QSizeF setSinglePhoto(const QString &address);
    void addPhoto(const QRectF &frame, const QString &address);
    void setLinkBox();
    QStringList thumbnails() const;

    // PostActionRow.cpp
    double actionRowTop() const;
    void setActionRow();
    void setSourceThenDelete();
    void setDeleteThenSource();

    // PostReplies.cpp
    void setReplyArea();
    double setPraiserNames(const QPointF &corner);
    double setPraiserIcons(const QPointF &corner);
    QList<PostPiece> praiserEntries() const;
    double setComments(double top);

    // PostTypesetter.cpp
    bool isEmpty() const;
    void setHeight();
    double ruledText() const;
    double ruledMedia() const;
    double ruledReplies() const;

    const PostRow &m_row;
    const HDNoticeMain &m_post;
    const bool m_isOwn;
    PostLayout m_layout;
    QRectF m_media; // of photos or link; without them its place, with no size
    double m_actionTop = 0;
    double m_lastNameLine = 0; // where the last of the praisers' names stands among them
};
