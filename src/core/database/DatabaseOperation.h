#pragma once

#include <core/records/AdNews.h>
#include <core/records/NewsDetail.h>
#include <core/records/Part.h>
#include <core/records/people/User.h>
#include <core/records/people/UserMessage.h>
#include <kit/storage/Database.h>
#include <optional>

class SystemConfiguration;

// What the app keeps in its local database ZenvorNews.db: the columns with their items, headlines and
// advertisements, articles, the reader's marks, the current user's profile and the settings. May be called on
// any thread. Nothing fails loudly: a flag is false, a list is empty, a record is absent.
namespace DatabaseOperation {

// This thread's connection.
Database &db();
// Brings the file to the present layout, step by step. A step that could not be taken is tried again next
// time.
void executeSQLDBUpdate();

// The columns. Storing them also stores the items and headlines of the first one; the others' stay as they
// are.
QList<Part> allParts();
QList<Part> allpartsWithParentId(const QString &parentId);
bool insertParts(const QList<Part> &parts, const QString &parentId);
bool insertRootParts(const QList<Part> &parts);

// What a column shows. Pinned items come first, in each group the newest.
QList<News> allNewsWithPartId(const QString &partId);
bool insertNews(const QList<News> &items, const QString &partId);
QList<HotSpot> allHotSpotWithPartId(const QString &partId);
bool insertHotSpot(const QList<HotSpot> &headlines, const QString &partId);

// Advertisements by their place: 0 the start page, 1 the banners of columns, 2 articles.
QList<AdNews> adNewsWithType(int type);
bool insertAdNews(const QList<AdNews> &advertisements, int type);

// Articles. One that was never stored reads as a record without an id.
NewsDetail getNewsDetailWithNewsId(const QString &newsId);
bool newInsertNewsDetail(const NewsDetail &detail);
bool deleteNewsDetailWithNewsId(const QString &newsId);
bool updateNewsDetailFavoritesStatus(bool isFavorites, const QString &newsId);
bool insertImageCache(const QString &newsId, const QString &imageURL, const QString &imageFilePath);
bool insertWebInfo(const QString &newsId, const QString &wbLength);

// What a reader thinks of an article. The marks can be changed once they exist.
struct NewsMarks
{
    bool isFavorites = false;
    bool isPraises = false;
    QString praisesOrStep; // "0" neither, "1" praised, "2" stepped on
};
std::optional<NewsMarks> getPraisedAndFavoritesStatus(const QString &newsId, const QString &userId);
// Makes the marks when there are none yet; those that exist stay as they are.
bool initNewsAdditionalInfoPraisedAndFavoritesStatus(bool isFavorites, const QString &newsId,
                                                     const QString &userId);
bool updateNewsAdditionalInfoPraisedStatus(bool isPraises, const QString &newsId, const QString &userId);
bool updateNewsAdditionalInfoFavoritesStatus(bool isFavorites, const QString &newsId, const QString &userId);
bool updateNewsAdditionalInfoPraisesOrStep(const QString &newsId, const QString &userId,
                                           const QString &praisesOrStep);

// The current user: one record each.
std::optional<User> currentUser();
bool updateCurrentUser(const User &user);
std::optional<UserMessage> currentUserMessage();
bool updateCurrentUserMessage(const UserMessage &profile);

// The settings by name. Absent without a database, empty when there are none.
std::optional<QVariantMap> readConfigurationFromDataBase();
bool writeConfigurationToDB(const SystemConfiguration &configuration);

// Clearing. The columns, the reader's marks, the profile and the settings stay.
// The columns also forget what they have loaded.
bool clearCacheData();
bool clearTable();
// Everything that belongs to the reader who logs out: page caches and counters.
bool ClearV3SqliteLibrary();

} // namespace DatabaseOperation
