#pragma once

#include "PostChange.h"
#include "PostManner.h"

#include <QObject>
#include <functional>

// How a request about a post has ended.
struct PostOutcome
{
    enum Kind { Done, Refused, Unanswered }; // an answer that cannot be read is none

    Kind kind = Unanswered;
    QString message = {};   // of a refusal; may be empty
    PostChange change = {}; // what was asked for
};

// Sends praises, comments and deletions, and receives the replies itself: the store and every screen follow,
// also when the screen that asked has gone. So `ended` is always called, and must hold its screen with a
// QPointer.
class PostService : public QObject
{
    Q_OBJECT
public:
    using Ended = std::function<void(const PostOutcome &)>;

    static PostService &instance();

    // Gives the praise, or withdraws it, as its `issupport` says.
    void userPraise(HDNoticePraise praise, const PostManner &manner, Ended ended);
    // The text as it was typed. Until it has arrived it is kept under `keptTextKey`.
    void sendComment(const HDNoticeMain &post, const QString &text, const PostManner &manner, Ended ended);
    void deletePost(const HDNoticeMain &post, Ended ended);

    static QString keptTextKey(const QString &postId);

Q_SIGNALS:
    // From whichever screen. The store has it already; a screen with copies of its own looks for the post
    // there.
    void changed(const PostChange &change);

private:
    PostService() = default;
    void send(const QString &method, const QJsonObject &body, PostChange change, Ended ended);
    PostOutcome receive(const QJsonValue &reply, PostChange change);
};
