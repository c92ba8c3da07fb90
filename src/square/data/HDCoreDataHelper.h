#pragma once

#include <QJsonArray>
#include <QObject>
#include <QSet>
#include <kit/storage/StoredObject.h>
#include <memory>
#include <square/data/records/SquareMessage.h>

class ObjectStore;

// The two lists of the feed. The numbers are stored.
enum class SquareMode { PublicSquare = 0, Forum = 1 };

// Where a stored post stands in a list. Its key stays when a refresh deletes the post and inserts it again.
struct PostPlace
{
    QString key;
    QString subTime;
    qint64 arrival = 0;

    // The newest first; posts of one instant as they came.
    bool operator<(const PostPlace &other) const
    {
        return subTime != other.subTime ? subTime > other.subTime : arrival < other.arrival;
    }
    bool operator==(const PostPlace &) const = default;
};

// The feed's posts on this phone, for both of its lists. A change is seen at once, is told after the turn of
// the event loop, and reaches the file at the next save point. Ids are compared whole and without regard to
// case; a blank one names no post, and what is asked of a post that is not there is not done.
//
// The one instance listens from the start of the app: a logout empties it. Its file opens at the first
// question.
class HDCoreDataHelper : public QObject
{
    Q_OBJECT
public:
    static HDCoreDataHelper &shareInstance();
    ~HDCoreDataHelper() override;

    // Inserts the posts of a page, or puts them in the place of the stored ones, and adds them to the list.
    void handl_HTTP_API_GetKQSInfo(const QJsonArray &posts, SquareMode mode);
    // Posts that also stand in the other list stay there.
    void clearMode(SquareMode mode);
    // Deletes all posts, and saves.
    void clearCatchData();

    // The stored post.
    std::optional<HDCSquareMain> fetchedResultsControllerSquareMainWithNoticId(const QString &postId);
    void addCommentsObject(const QString &postId, const HDCSquareComment &comment);
    void addSupportsObject(const QString &postId, const HDCSquareSupport &support);
    void removeSupportsObject(const QString &postId, const QString &supportId);
    void deleteObject(const QString &postId);

    // For a list that follows the store.
    QList<PostPlace> places(SquareMode mode);
    std::optional<PostPlace> place(const QString &key, SquareMode mode);
    // The post as a list shows it: of a very long text it has only the beginning.
    std::optional<HDCSquareMain> post(const QString &key) { return read(key, Texts::Beginnings); }

    // What cannot be written waits for the next save point.
    void saveContext();
    // Gives up the pages under way, saves and closes the file. The next question opens the one of the present
    // home folder.
    void applicationWillTerminate();

Q_SIGNALS:
    // These posts have come, changed or gone.
    void postsChanged(const QSet<QString> &keys);
    // Any may have: the lists are to be read anew.
    void listsChanged();

private:
    enum class Texts { Beginnings, Whole };

    HDCoreDataHelper();
    ObjectStore &managedObjectContext();
    std::optional<StoredObject> find(const QString &key);
    std::optional<HDCSquareMain> read(const QString &key, Texts texts);
    std::optional<qint64> toChange(const QString &postId);
    void upsert(const HDCSquareMain &post, SquareMode mode);
    void merge(const SquareMessage &message);
    void report();

    std::unique_ptr<ObjectStore> m_context;
    QSet<QString> m_changedKeys;
    bool m_haveListsChanged = false;
};

inline HDCoreDataHelper &postStore() { return HDCoreDataHelper::shareInstance(); }
