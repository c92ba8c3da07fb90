/*
 * Keeps the square's posts with their comments, praises and hot entries in one store, which both
 * lists share. A post is one record, found by its key, and two flags say in which lists it stands.
 * Changes collect in m_changedKeys and m_haveListsChanged, and report passes them on once the
 * store signals a change. The store is opened at first need; methods that use m_context directly
 * do so after a find that has opened it, or check it for null.
 */
#include "HDCoreDataHelper.h"

#include "HDCommonCore.h"
#include "HDHttpRequest.h"

#include <QCoreApplication>
#include <core/state/Notifications.h>
#include <kit/storage/Files.h>
#include <kit/storage/ObjectStore.h>
#include <square/data/records/LongTexts.h>

namespace {

constexpr QLatin1StringView postEntity{"HDCSquareMain"}, commentEntity{"HDCSquareComment"},
    supportEntity{"HDCSquareSupport"}, hotEntity{"HDCHotData"};
constexpr QLatin1StringView keyAttribute{"key"};

QString storePath() { return Files::documents() + u"/HDSquareCoreData.sqlite"_s; }

QString keyOfId(const QString &postId)
{
    // Folded, so that an id finds its post in upper or lower case. An empty key means no id, and
    // find answers nothing for it.
    return HDCommonCore::isBlankString(postId) ? QString() : postId.toCaseFolded();
}

QString tagOf(SquareMode mode) { return mode == SquareMode::Forum ? u"privateTag"_s : u"squareTag"_s; }

QString otherTagOf(SquareMode mode)
{
    return tagOf(mode == SquareMode::Forum ? SquareMode::PublicSquare : SquareMode::Forum);
}

PostPlace placeOf(const StoredObject &post)
{
    return {post[keyAttribute].toString(), post[u"subTime"_s].toString(), post.id};
}

using AttributesOf = std::function<QVariantMap(const StoredObject &)>;

template <typename Child>
QList<Child> childrenOf(ObjectStore &store, const QString &entity, qint64 post,
                        const AttributesOf &attributesOf)
{
    QList<Child> children;
    for (const StoredObject &child : store.fetch({entity, post}))
        children += Child::withAttributes(attributesOf(child));
    return children;
}

template <typename Child>
void attach(ObjectStore &store, const QString &entity, const QList<Child> &children, qint64 post)
{
    for (const Child &child : children) LongTexts::insert(store, {entity, child.attributes(), post});
}

} // namespace

HDCoreDataHelper &HDCoreDataHelper::shareInstance()
{
    static HDCoreDataHelper helper;
    return helper;
}

HDCoreDataHelper::HDCoreDataHelper()
{
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::loginOut, this, [this](const Notification &) { clearCatchData(); });
    center.observe(Notifications::squareMessage, this,
                   [this](const Notification &pushed) { merge(pushed.object.value<SquareMessage>()); });
    // Runs when the QCoreApplication is destroyed. The lambda must capture nothing, as a plain
    // function pointer is wanted, and so goes through shareInstance.
    qAddPostRoutine([] { shareInstance().applicationWillTerminate(); });
}

HDCoreDataHelper::~HDCoreDataHelper() = default;

ObjectStore &HDCoreDataHelper::managedObjectContext()
{
    if (m_context) return *m_context;
    m_context = std::make_unique<ObjectStore>(storePath(), QList<ObjectIndex>{{postEntity, keyAttribute}});
    connect(m_context.get(), &ObjectStore::changed, this, &HDCoreDataHelper::report);
    connect(m_context.get(), &ObjectStore::damagedFileSetAside, this, &HDCoreDataHelper::listsChanged);
    return *m_context;
}

void HDCoreDataHelper::report()
{
    // Both are emptied before the signals go out, so what a receiver changes in turn is collected
    // for the next report.
    const QSet<QString> keys = std::exchange(m_changedKeys, {});
    if (std::exchange(m_haveListsChanged, false)) Q_EMIT listsChanged();
    if (!keys.isEmpty()) Q_EMIT postsChanged(keys);
}

void HDCoreDataHelper::handl_HTTP_API_GetKQSInfo(const QJsonArray &posts, SquareMode mode)
{
    for (const QJsonValue &post : posts)
        if (post.isObject()) upsert(HDCSquareMain::from(post.toObject()), mode);
}

// A post without an id is found by nobody, but has its row.
void HDCoreDataHelper::upsert(const HDCSquareMain &post, SquareMode mode)
{
    ObjectStore &store = managedObjectContext();
    // Looked up first because the other list's flag is taken over from the stored record. A post
    // of the public square that now arrives for the forum ends with both flags true; a new one
    // gets false for the other.
    const std::optional<StoredObject> former = find(keyOfId(post.mainId));
    // Without an id a GUID serves as key, so two such posts do not count as the same.
    const QString key = keyOfId(post.mainId).isEmpty() ? HDCommonCore::GUID() : keyOfId(post.mainId);
    QVariantMap attributes = post.attributes();
    attributes.insert({{keyAttribute, key},
                       {tagOf(mode), true},
                       {otherTagOf(mode), former && (*former)[otherTagOf(mode)].toBool()}});
    // The former record goes and a new one is written with the children that came along, so old
    // fields do not linger. The record's id changes; the key stays.
    if (former) store.remove(former->id);
    const qint64 id = LongTexts::insert(store, {postEntity, attributes});
    attach(store, commentEntity, post.comments, id);
    attach(store, supportEntity, post.supports, id);
    attach(store, hotEntity, post.hotDatas, id);
    m_changedKeys += key;
}

void HDCoreDataHelper::clearMode(SquareMode mode)
{
    ObjectStore &store = managedObjectContext();
    // A post whose other flag is false stands in this list alone and is deleted. What is left with
    // this flag stands in both, and just loses the flag.
    store.removeAll({.entity = postEntity, .equal = {{otherTagOf(mode), false}}});
    for (const StoredObject &shared : store.fetch({.entity = postEntity, .equal = {{tagOf(mode), true}}}))
        store.change(shared.id, {{tagOf(mode), false}});
    m_haveListsChanged = true;
}

void HDCoreDataHelper::clearCatchData()
{
    // With neither an open store nor a file there is nothing to clear, and none is opened for it.
    if (!m_context && !HDCommonCore::isExistFile(storePath())) return;
    managedObjectContext().removeAll({postEntity});
    m_haveListsChanged = true;
    saveContext();
}

std::optional<StoredObject> HDCoreDataHelper::find(const QString &key)
{
    if (key.isEmpty()) return {};
    return managedObjectContext().first({.entity = postEntity, .equal = {{keyAttribute, key}}});
}

std::optional<HDCSquareMain> HDCoreDataHelper::read(const QString &key, Texts texts)
{
    const std::optional<StoredObject> stored = find(key);
    if (!stored) return {};
    // One choice for the post and its children: whole long texts, or the attributes as the record
    // holds them. m_context is set here, since find has opened it.
    const AttributesOf attributesOf = [&](const StoredObject &object) {
        return texts == Texts::Whole ? LongTexts::whole(*m_context, object) : object.attributes;
    };
    HDCSquareMain post = HDCSquareMain::withAttributes(attributesOf(*stored));
    post.squareTag = (*stored)[tagOf(SquareMode::PublicSquare)].toBool();
    post.privateTag = (*stored)[tagOf(SquareMode::Forum)].toBool();
    post.comments = childrenOf<HDCSquareComment>(*m_context, commentEntity, stored->id, attributesOf);
    post.supports = childrenOf<HDCSquareSupport>(*m_context, supportEntity, stored->id, attributesOf);
    post.hotDatas = childrenOf<HDCHotData>(*m_context, hotEntity, stored->id, attributesOf);
    return post;
}

std::optional<HDCSquareMain>
HDCoreDataHelper::fetchedResultsControllerSquareMainWithNoticId(const QString &postId)
{
    return read(keyOfId(postId), Texts::Whole);
}

QList<PostPlace> HDCoreDataHelper::places(SquareMode mode)
{
    QList<PostPlace> listed;
    for (const StoredObject &post :
         managedObjectContext().fetch({.entity = postEntity, .equal = {{tagOf(mode), true}}}))
        listed += placeOf(post);
    // The fetch asks for no order, so PostPlace's own comparison gives it.
    std::sort(listed.begin(), listed.end());
    return listed;
}

std::optional<PostPlace> HDCoreDataHelper::place(const QString &key, SquareMode mode)
{
    const std::optional<StoredObject> post = find(key);
    return post && (*post)[tagOf(mode)].toBool() ? std::optional(placeOf(*post)) : std::nullopt;
}

// The store's id of a post that is about to change.
std::optional<qint64> HDCoreDataHelper::toChange(const QString &postId)
{
    const std::optional<StoredObject> post = find(keyOfId(postId));
    if (!post) return {};
    // Noted before the caller writes; report hands it out when the store signals the change.
    m_changedKeys += keyOfId(postId);
    return post->id;
}

void HDCoreDataHelper::addCommentsObject(const QString &postId, const HDCSquareComment &comment)
{
    if (const auto post = toChange(postId))
        LongTexts::insert(*m_context, {commentEntity, comment.attributes(), *post});
}

void HDCoreDataHelper::addSupportsObject(const QString &postId, const HDCSquareSupport &support)
{
    if (const auto post = toChange(postId)) m_context->insert({supportEntity, support.attributes(), *post});
}

void HDCoreDataHelper::removeSupportsObject(const QString &postId, const QString &supportId)
{
    const std::optional<qint64> post = toChange(postId);
    if (!post) return;
    // Looks among this post's praises. Where none matches, the post's key is noted all the same.
    if (const auto support = m_context->first({supportEntity, post, {{u"supportId"_s, supportId}}}))
        m_context->remove(support->id);
}

void HDCoreDataHelper::deleteObject(const QString &postId)
{
    // The key is still reported: whoever then asks for its place gets nothing, and so learns that
    // the post is gone.
    if (const auto post = toChange(postId)) m_context->remove(*post);
}

// Here and not in the feed, of which two can be alive. A feed that opens later asks for the newest posts
// itself.
void HDCoreDataHelper::merge(const SquareMessage &message)
{
    if (!m_context) return;
    if (message.type() == SquareMessage::Comment) addCommentsObject(message.postId(), message.comment());
    if (message.type() == SquareMessage::Praise) addSupportsObject(message.postId(), message.support());
}

void HDCoreDataHelper::saveContext()
{
    if (m_context) m_context->save();
}

void HDCoreDataHelper::applicationWillTerminate()
{
    // Requests held as children go before the store, so none of them is left to answer once it is
    // closed; a later call of managedObjectContext would open it anew.
    qDeleteAll(findChildren<HDHttpRequest *>());
    m_context.reset();
    m_changedKeys.clear();
}
