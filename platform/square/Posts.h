#pragma once

#include "platform/server/World.h"

#include <QList>

#include <optional>

namespace platform {

// A comment on a post, or a praise, which has no text.
struct Response
{
    QString id;
    QString userId;
    qint64 time = 0;
    QString text = {};
    QString toUserId = {};
    QString appId = {}; // from which it came; ours when none is told
};

// One post of the square.
struct Post
{
    // Its place in every list: the greater, the newer. No two posts have the same.
    using Place = std::pair<qint64, QString>;
    Place place() const { return {time, id}; }

    QString id;
    QString userId;
    qint64 time = 0;
    // What never changes, under the names by which it is sent: "Content", "Source", "AppId", "PhotoUrl" …
    QJsonObject facts;
    QList<Response> comments = {}; // the oldest first
    QList<Response> praises = {};
};

// All posts of the square: those of the content file, those that were shared, and those that people have
// published. What was added to a post or taken away is kept in the data folder.
class Posts
{
public:
    explicit Posts(World &world);

    // The newest first.
    QList<Post> all() const;
    std::optional<Post> withId(const QString &id) const;

    void add(const Post &post);
    // Keeps the comments and praises as this copy has them.
    void keepResponses(const Post &post);
    void remove(const QString &id);

private:
    World &m_world;
    QList<Post> m_given;
};

// The members that name an app: "own", or another of the content file. None for an unknown key.
QJsonObject squareAppFacts(const World &world, const QString &key);
// The same for the app that a request names by its id, and our own for one that names none. Of an unknown
// app, only what the request says.
QJsonObject squareAppFactsOfId(const World &world, const QString &id, const QString &name = {});
// The posts of the content file, dated back from the platform's first start of the day.
QList<Post> givenPosts(World &world);

} // namespace platform
