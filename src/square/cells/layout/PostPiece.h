#pragma once

#include <QRectF>
#include <core/writing/text/RichText.h>

// One thing of a post that is seen or tapped. Its frame counts from the row's corner; with an empty one, the
// post has no such thing.
struct PostPiece
{
    Q_GADGET
    QML_VALUE_TYPE(postPiece)
    Q_PROPERTY(QRectF frame MEMBER frame)
    Q_PROPERTY(QString text MEMBER text)
    Q_PROPERTY(QString address MEMBER address)
    Q_PROPERTY(int index MEMBER index)
    Q_PROPERTY(bool shown READ isShown)
    Q_PROPERTY(bool tappable READ isTappable)
public:
    // Where a tap leads.
    enum class Tap {
        Nowhere,
        Author,
        Detail,
        Photo,
        Link,
        SourceApp,
        Delete,
        PraiserName,
        PraiserIcon,
        Commenter,
        MoreComments,
        HotEntry
    };

    bool operator==(const PostPiece &) const = default;
    bool isShown() const { return !frame.isEmpty(); }
    bool isTappable() const { return tap != Tap::Nowhere; }

    QRectF frame = {};
    QString text = {};
    Tap tap = Tap::Nowhere;
    int index = 0;        // of its photo, praise, comment or hot entry
    QString address = {}; // of its picture
};

// The post's text, or a comment's line.
struct PostWords
{
    Q_GADGET
    QML_VALUE_TYPE(postWords)
    Q_PROPERTY(PostPiece piece MEMBER piece)
    Q_PROPERTY(RichText content MEMBER content)
public:
    bool operator==(const PostWords &) const = default;

    PostPiece piece = {};
    RichText content = {};
};

// A grey band with a picture and words: a shared link, or a hot entry.
struct PostBand
{
    Q_GADGET
    QML_VALUE_TYPE(postBand)
    Q_PROPERTY(PostPiece piece MEMBER piece)
    Q_PROPERTY(PostPiece picture MEMBER picture)
    Q_PROPERTY(PostPiece title MEMBER title)
    Q_PROPERTY(PostPiece description MEMBER description)
    Q_PROPERTY(int titleSize MEMBER titleSize)
public:
    bool operator==(const PostBand &) const = default;

    PostPiece piece = {}, picture = {}, title = {}, description = {};
    int titleSize = 13;
};
