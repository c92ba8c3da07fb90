#pragma once

#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <square/data/records/HDNoticeMain.h>

// A post as a row of any list of the square: `RecordList<PostRow>` with `delegate: PostView { cells: … }`.
// Making one costs nothing, for it is laid out when it comes into sight, with the reader and the time of
// that moment.
struct PostRow
{
    Q_GADGET
    QML_VALUE_TYPE(postRow)
    Q_PROPERTY(QString postId READ postId)
public:
    enum class Variant { Feed, Detail, Timeline };
    using Kind = HDNoticeMain::Kind;

    // Each chooses the cell by the post's kind. A row of topics has no height.
    static PostRow inFeed(const HDNoticeMain &post);
    static PostRow onDetailPage(const HDNoticeMain &post);
    static QList<PostRow> inTimeline(const QList<HDNoticeMain> &posts);

    bool operator==(const PostRow &) const = default;
    QString postId() const { return post.noticeid; }
    // None when the reader has not praised it.
    const HDNoticePraise *readersPraise() const;

    HDNoticeMain post;
    Variant variant = Variant::Feed;
    Kind kind = Kind::HotTopic;
    bool showsDate = false; // the first post of its day in a timeline
};
