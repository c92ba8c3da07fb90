#pragma once

#include "BSAPIResponse.h"

#include <QHash>
#include <QObject>
#include <QPointer>
#include <QVariant>
#include <core/records/News.h>
#include <functional>
#include <kit/text/JsonText.h>
#include <optional>

struct HttpReply;
struct HttpRequest;

// One call under way: its number, who asked, and what to tell.
class APIRequest : public QObject
{
    Q_OBJECT
public:
    // Whether the platform can be reached; asked before calls are made.
    static bool isReachable();

private:
    friend class NetEngine;
    int tagNum = 0;
    QPointer<QObject> controllerdDel;
    std::function<void(const BSAPIResponse &)> controllerSel;
    BSAPIResponse response;
};

// The service client: one function a service call. Every answer reaches its callback on the main thread as
// one response record, at most once, and never an object that is gone.
class NetEngine : public QObject
{
    Q_OBJECT
public:
    using Callback = std::function<void(const BSAPIResponse &)>;
    using Body = std::optional<JsonText>;

    static NetEngine *sharedInstance();

    // Builds and sends a call to a service below its base address. Answers the request's number.
    int request(const QString &baseUrl, const QString &function, const Body &params, QObject *del,
                Callback sel);
    // The same for money: nothing but the user's tap repeats it, not even after a session has expired.
    int requestOnce(const QString &baseUrl, const QString &function, const Body &params, QObject *del,
                    Callback sel);
    // The same to a full address.
    int sendFormRequestWithDictionary(const Body &params, const QString &url, QObject *del, Callback sel);
    // Drops what the object still waits for. Without this a call goes its way even when its object is gone.
    void cancelRequestInDelegate(QObject *del);
    int pendingRequests() const { return int(m_requests.size()); }

    // How the platform can be reached now: 1 not at all, 2 through the mobile network, 3 through Wi-Fi.
    static int isExistenceNetwork();

    static QString appId();
    static QString packageId();
    static QString subId();
    static bool auditStatus();
    static QString userId();

    // What the column of photo sets hands over when it opens one. It stays for that, though nobody reads it.
    const QList<News> &galleryArray() const { return m_galleryArray; }
    void setGalleryArray(const QList<News> &sets) { m_galleryArray = sets; }

    // Columns, lists and search. A null text is left out of a body, an empty one is sent.
    void newsQueryFirstParts(const QString &appGroupUserId, const QString &accountType, QObject *del,
                             Callback sel);
    void v2newsQueryFirstPage(const QString &parentId, QObject *del, Callback sel);
    void v3getQueryFirstCarPage(const QString &partId, int orderStatus, QObject *del, Callback sel);
    struct PageQuery
    {
        QString partId, parentId, dateTime, modifyTime;
        int count = 20;
        int newOrOld = 0; // 1 with a date: what is older than it
    };
    void v2newsQueryParts(const PageQuery &query, QObject *del, Callback sel);
    void v3newsQueryParts(const PageQuery &query, int type, QObject *del, Callback sel);
    void getSyncData(const QString &partId, const QString &createTime, const QString &modifyTime,
                     int fetchCount, QObject *del, Callback sel);
    void v3newsStatus(const QString &newsId, QObject *del, Callback sel);
    void searchNewsInfos(const QString &keyWord, int pageIndex, QObject *del, Callback sel);

    // Articles. The article page itself is read from the reply's bytes.
    void getNewsDetail(const QString &newsId, bool showImages, QObject *del, Callback sel);
    void phoneUserQueryNewsDetails(const QString &newsId, QObject *del, Callback sel);
    void readCount(const QString &newsId, QObject *del, Callback sel);
    void v3NewsQueryRecommends(const QString &newsId, QObject *del, Callback sel);
    void newsGetAuthors(const QString &newsId, QObject *del, Callback sel);
    void newsQueryNewsByAuthorId(const QString &authorId, int count, const QString &dateTime, int newOrOld,
                                 QObject *del, Callback sel);
    void reportNews(const QString &content, const QString &newsId, const QString &newsTitle, QObject *del,
                    Callback sel);

    // Praise ("1") and step ("2"), and the reader's marks.
    void newsPraisesAndStep(const QString &userId, const QString &newsId, const QString &type,
                            const QString &userName, const QString &accountType, QObject *del, Callback sel);
    void loadNewsPraiseAndStepCount(const QString &newsId, QObject *del, Callback sel);
    void newsAddPraises(const QString &newsId, QObject *del, Callback sel);
    void newsRemovePraises(const QString &newsId, QObject *del, Callback sel);
    void newsQueryPraises(const QString &newsId, QObject *del, Callback sel);
    void newsQueryPraisesAndFavorites(const QString &userId, QObject *del, Callback sel);

    // Favourites.
    void fqGetAppFavorites(int fetchCount, const QString &dateTime, int newOrOld, QObject *del, Callback sel);
    void fqQueryFavorite(const QString &newsId, QObject *del, Callback sel);
    void fqAddAppFavorite(const QString &newsId, QObject *del, Callback sel);
    void fqRemoveAppFavorite(const QString &newsId, QObject *del, Callback sel);

    // Comments.
    struct CommentDraft
    {
        QString newsId, commentId, content, geographicInfo, location, parentId, toUserId; // null: left out
    };
    void v3newsSendCommentInfo(const CommentDraft &draft, const QString &voices, QObject *del, Callback sel);
    void v4newsSendCommentInfo(const CommentDraft &draft, const QString &appId, const QString &sendName,
                               const QString &userId, QObject *del, Callback sel);
    static constexpr int newestFirst = 1; // the order of comments
    void cqQueryNewsComments(const QString &newsId, const QString &dateTime, int commentCount, int replyCount,
                             int newOrOld, QObject *del, Callback sel);
    void v3newsComment(const QString &newsId, int newOrOld, QObject *del, Callback sel);

    // Users and organisations.
    void getUserInfo(const QString &userId, QObject *del, Callback sel);
    void getUserInforMations(const QString &userId, QObject *del, Callback sel);
    struct ProfileChange
    {
        QString nickName, base64Photo, personalized, userId; // null: left out
        int sex = 0;
    };
    void updateUserInfo(const ProfileChange &change, QObject *del, Callback sel);
    void umSetUserPhotoBase64(const QString &photo, const QString &userId, QObject *del, Callback sel);
    void newsGetUserInfo(const QString &userId, QObject *del, Callback sel);
    void orgGetInfoBySubId(const QString &subId, QObject *del, Callback sel);
    void orgGetInfoByOwnId(const QString &orgId, QObject *del, Callback sel);
    void appOrgForeignInfo(const QString &ownerId, QObject *del, Callback sel);
    void appGroupUserQuery(QObject *del, Callback sel);

    // The app itself.
    void checkVersionUpdate(const QString &version, QObject *del, Callback sel);
    void launchGetFaceAndStartImg(QObject *del, Callback sel);
    void getAppBackgroundImage(QObject *del, Callback sel);
    void bpGetAppShareContentInfos(QObject *del, Callback sel);
    void getAppOwnerType(QObject *del, Callback sel);

    // Advertising, short links, games, the square.
    void adActivateAD(int productType, const QString &adId, int activateType, const QString &authorId,
                      QObject *del, Callback sel);
    void shortUrlGen(const QString &newsId, QObject *del, Callback sel);
    void shortUrlGenForAddress(const QString &sourceUrl, QObject *del, Callback sel);
    void gameGetNoPlayed(QObject *del, Callback sel);
    // Nobody is told what became of it. The time-out is in milliseconds.
    void shareToZVSquare(const QVariantMap &content, int timeout = 15'000);

private:
    NetEngine() = default;
    int call(HttpRequest request, const Body &params, QObject *del, Callback sel);
    int send(HttpRequest request, const Body &params, QObject *del, Callback sel);
    void transferEnded(APIRequest *request, const HttpReply &reply);
    void finished(APIRequest *request);

    QHash<int, APIRequest *> m_requests;
    int m_lastNumber = 0;
    QList<News> m_galleryArray;
};
