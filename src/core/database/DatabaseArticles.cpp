/*
 * Reads and writes stored articles, the file paths kept for their pictures, and the marks one user
 * gives one article. Each function works through db(), the connection of the calling thread, and
 * keeps no state between calls. Where a key should have one row, replaceRow is given a delete for
 * that key together with the insert. Marks are keyed by newsId and userId together, and
 * initNewsAdditionalInfoPraisedAndFavoritesStatus has to make the row before the update functions
 * can have an effect, because an SQL update never adds a row.
 */
#include "DatabaseOperation.h"

namespace {

QList<Author> authorsOf(const QString &newsId)
{
    // Sorting by rowid gives the authors a fixed order, normally the one in which they were
    // inserted; without it SQLite promises none.
    DatabaseRows rows =
        DatabaseOperation::db().query("select * from Author where newsId=? order by rowid", {newsId});
    QList<Author> authors;
    while (rows.next()) {
        // The reference points into the list and is good only until the next emplaceBack, so it
        // must not outlive this turn of the loop.
        Author &author = authors.emplaceBack();
        author.newsId = rows.text("newsId");
        author.orgId = rows.text("orgId");
        author.authorName = rows.text("authorName");
        author.userId = rows.text("userId");
        author.status = rows.int32("status");
    }
    return authors;
}

QList<Attachment> attachmentsOf(const QString &newsId)
{
    DatabaseRows rows =
        DatabaseOperation::db().query("select * from Attachment where newsId=? order by rowid", {newsId});
    QList<Attachment> attachments;
    while (rows.next()) {
        Attachment &attachment = attachments.emplaceBack();
        attachment.newsId = rows.text("newsId");
        attachment.linkAddress = rows.text("linkAddress");
        attachment.fileName = rows.text("fileName");
        attachment.status = rows.int32("status");
    }
    return attachments;
}

// Runs one update of a single mark. The statement must have three placeholders in the order value,
// newsId, userId. An empty id gives false before the database is touched, and the flag is bound as
// 0 or 1.
bool mark(const QString &statement, bool value, const QString &newsId, const QString &userId)
{
    return !newsId.isEmpty() && !userId.isEmpty() &&
           DatabaseOperation::db().execute(statement, {int(value), newsId, userId});
}

} // namespace

namespace DatabaseOperation {

NewsDetail getNewsDetailWithNewsId(const QString &newsId)
{
    NewsDetail detail;
    DatabaseRows row = db().query("select * from NewsDetail where newsId=?", {newsId});
    if (row.next()) {
        detail.newsId = row.text("newsId");
        detail.newsTitle = row.text("newsTitle");
        detail.content = row.text("content");
        detail.newsUrl = row.text("newsUrl");
        detail.newsPhoto = row.text("newsPhoto");
        detail.isPraises = row.flag("isPraises");
        detail.publishMethod = row.int32("publishMethod");
        detail.isFavorites = row.int32("isFavorites");
        // The column is called createDate here, while the News table spells it createdDate.
        detail.createdDate = row.text("createDate");
        detail.viewCount = row.int32("viewCount");
        detail.modifiedOn = row.text("modifiedOn");
        detail.contentSourse = row.text("contentSourse");
    }
    // These lookups depend on newsId alone, so they also run when no article row was found; the
    // result can then hold authors or attachments although its own newsId is empty.
    detail.arrAuthors = authorsOf(newsId);
    detail.arrAttachments = attachmentsOf(newsId);
    return detail;
}

// Writes the NewsDetail row only. The lists arrAuthors and arrAttachments of the record are not
// stored by this call.
bool newInsertNewsDetail(const NewsDetail &detail)
{
    return db().replaceRow(
        "delete from NewsDetail where newsId=?", {detail.newsId},
        "insert into NewsDetail (newsId,newsTitle,content,newsUrl,newsPhoto,isPraises,publishMethod,"
        "isFavorites,createDate,viewCount,modifiedOn,contentSourse) values (?,?,?,?,?,?,?,?,?,?,?,?)",
        {detail.newsId, detail.newsTitle, detail.content, detail.newsUrl, detail.newsPhoto,
         int(detail.isPraises), detail.publishMethod, detail.isFavorites, detail.createdDate,
         detail.viewCount, detail.modifiedOn, detail.contentSourse});
}

bool deleteNewsDetailWithNewsId(const QString &newsId)
{
    // The three deletes belong together, so that no authors or attachments remain for an article
    // that is gone. The first one that fails ends the chain and makes the lambda return false.
    return db().transaction([&] {
        return db().execute("delete from NewsDetail where newsId=?", {newsId}) &&
               db().execute("delete from Author where newsId=?", {newsId}) &&
               db().execute("delete from Attachment where newsId=?", {newsId});
    });
}

bool updateNewsDetailFavoritesStatus(bool isFavorites, const QString &newsId)
{
    return db().execute("update NewsDetail set isFavorites = ? where newsId = ?", {int(isFavorites), newsId});
}

bool insertImageCache(const QString &newsId, const QString &imageURL, const QString &imageFilePath)
{
    // The key is the pair of article and picture address: a second path for the same pair replaces
    // the first, while other pictures of the article keep their rows.
    return db().replaceRow("delete from ImageCache where newsId=? and imageURL=?", {newsId, imageURL},
                           "insert into ImageCache (newsId,imageURL,imageFilePath) values (?,?,?)",
                           {newsId, imageURL, imageFilePath});
}

bool insertWebInfo(const QString &newsId, const QString &wbLength)
{
    return db().replaceRow("delete from NewsWebInfo where newsId=?", {newsId},
                           "insert into NewsWebInfo (newsId,wblength) values (?,?)", {newsId, wbLength});
}

std::optional<NewsMarks> getPraisedAndFavoritesStatus(const QString &newsId, const QString &userId)
{
    if (newsId.isEmpty() || userId.isEmpty()) return {};
    DatabaseRows row =
        db().query("select * from NewsAdditionalInfo where newsId = ? and userId = ?", {newsId, userId});
    if (!row.next()) return {};
    return NewsMarks{row.flag("isFavorites"), row.flag("isPraises"), row.text("praisesOrStep")};
}

bool initNewsAdditionalInfoPraisedAndFavoritesStatus(bool isFavorites, const QString &newsId,
                                                     const QString &userId)
{
    if (newsId.isEmpty() || userId.isEmpty()) return false;
    return db().transaction([&] {
        // The look-up comes inside the transaction and uses the same connection as the insert. A
        // row already there ends the expression with true, so existing marks are not overwritten.
        // The insert leaves out praisesOrStep, which then takes the default of its column.
        return getPraisedAndFavoritesStatus(newsId, userId) ||
               db().execute(
                   "insert into NewsAdditionalInfo (newsId,userId,isPraises,isFavorites) values (?,?,?,?)",
                   {newsId, userId, int(isFavorites), int(isFavorites)});
    });
}

bool updateNewsAdditionalInfoPraisedStatus(bool isPraises, const QString &newsId, const QString &userId)
{
    return mark("update NewsAdditionalInfo set isPraises = ? where newsId = ? and userId = ?", isPraises,
                newsId, userId);
}

bool updateNewsAdditionalInfoFavoritesStatus(bool isFavorites, const QString &newsId, const QString &userId)
{
    return mark("update NewsAdditionalInfo set isFavorites = ? where newsId = ? and userId = ?", isFavorites,
                newsId, userId);
}

bool updateNewsAdditionalInfoPraisesOrStep(const QString &newsId, const QString &userId,
                                           const QString &praisesOrStep)
{
    return db().execute("update NewsAdditionalInfo set praisesOrStep = ? where newsId = ? and userId = ?",
                        {praisesOrStep, newsId, userId});
}

} // namespace DatabaseOperation
