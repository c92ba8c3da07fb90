/*
 * Turns columns, news items, headlines and advertisements into table rows and back. Storing goes
 * through replaceRows, which is given a delete for one parent, column or type and the full new
 * list, so a list is exchanged as a whole. Loading columns also loads the items and headlines of
 * each, while storing them passes on only those of the first. The order of values in every row
 * built here must match the column list of its INSERT, since the placeholders are filled by
 * position.
 */
#include "DatabaseOperation.h"

#include <QJsonDocument>
#include <kit/text/Values.h>

namespace {

// Lists and maps are kept as their JSON text, absent ones as an empty text.
QString jsonText(const QJsonArray &list)
{
    // An empty text reads back as an empty list: fromJson makes a null document of it, and array()
    // of that is empty.
    return list.isEmpty() ? u""_s : QString::fromUtf8(QJsonDocument(list).toJson());
}

QString jsonText(const QJsonObject &map)
{
    return map.isEmpty() ? u""_s : QString::fromUtf8(QJsonDocument(map).toJson());
}

// Fills the fields that news items and headlines share. A text that is empty or not valid JSON
// gives an empty list or map, so rows without these values need no special case. Note that the
// field glodsArrDic is kept in the column glodsArr.
void readPaidContent(const DatabaseRows &row, PaidContent &item)
{
    item.AuthorityGroup = QJsonDocument::fromJson(row.text("AuthorityGroup").toUtf8()).array();
    item.glodsArrDic = QJsonDocument::fromJson(row.text("glodsArr").toUtf8()).object();
}

News readNews(const DatabaseRows &row)
{
    News item;
    item.newsId = row.text("newsId");
    item.modifiedOn = row.text("modifiedOn");
    item.newsTitle = row.text("newsTitle");
    item.content = row.text("content");
    item.publishMethod = row.int32("publishMethod");
    item.newsUrl = row.text("newsUrl");
    item.newsPhoto = row.text("newsPhoto");
    item.createdDate = row.text("createdDate");
    item.onTop = row.int32("onTop");
    item.commentCount = row.int32("commentCount");
    item.viewCount = row.int32("viewCount");
    item.picCount = row.int32("picCount");
    item.praisesCount = row.int32("praisesCount");
    const QString photo = row.text("photos");
    // The test is for null, not for empty: a null text leaves photos without an entry, while an
    // empty one still creates PhotoAdress with an empty value.
    if (!photo.isNull()) item.photos = {{"PhotoAdress", photo}};
    item.picMinMore = row.text("picMinMore");
    item.glods = row.text("glods");
    item.contributorId = row.text("contributorId");
    readPaidContent(row, item);
    return item;
}

// Builds the 20 values for the INSERT in insertNews, in exactly its column order; a new column has
// to be added at the same place in both. The partId comes from the caller, because the item itself
// is not asked for it. Of photos, only the PhotoAdress entry is stored.
QVariantList newsRow(const News &item, const QString &partId)
{
    return {partId,
            item.newsId,
            item.modifiedOn,
            item.newsTitle,
            item.content,
            item.publishMethod,
            item.newsUrl,
            item.newsPhoto,
            item.createdDate,
            item.onTop,
            item.commentCount,
            item.viewCount,
            item.picCount,
            item.praisesCount,
            Values::text(item.photos[u"PhotoAdress"], QString()),
            item.picMinMore,
            item.glods,
            jsonText(item.AuthorityGroup),
            jsonText(item.glodsArrDic),
            item.contributorId};
}

HotSpot readHotSpot(const DatabaseRows &row)
{
    HotSpot headline;
    headline.newsId = row.text("newsId");
    headline.imageUrl = row.text("imageUrl");
    headline.newsUrl = row.text("newsUrl");
    headline.aDId = row.text("aDId");
    headline.content = row.text("content");
    headline.newsTitle = row.text("newsTitle");
    headline.hotSpotPhoto = row.text("hotSpotPhoto");
    headline.URL = row.text("URL");
    readPaidContent(row, headline);
    return headline;
}

// Reads the five columns that insertParts also writes. The other fields of the Part keep their
// defaults, which is what allParts returns; readWholePart adds the rest.
Part readPart(const DatabaseRows &row)
{
    Part part;
    part.parentId = row.text("parentId");
    part.partId = row.text("partId");
    part.partName = row.text("partName");
    part.partOrder = row.int32("partOrder");
    part.orderStatus = row.int32("orderStatus");
    return part;
}

Part readWholePart(const DatabaseRows &row)
{
    Part part = readPart(row);
    part.icon = row.text("icon");
    part.image = row.text("image");
    part.bgColor = row.text("bgColor");
    part.wordColor = row.text("wordColor");
    part.partStyle = row.int32("partStyle");
    part.isContributor = row.int32("isContributor");
    part.linkUrl = row.text("linkUrl");
    return part;
}

// Reads the columns with the given row reader and then fills each with its content. The first loop
// uses up the rows before any further query starts on the same connection. Every column costs two
// more queries, so 10 columns mean 21 in all.
QList<Part> readParts(DatabaseRows rows, Part (*read)(const DatabaseRows &))
{
    QList<Part> parts;
    while (rows.next()) parts.append(read(rows));
    for (Part &part : parts) {
        part.arrDefaultNews = DatabaseOperation::allNewsWithPartId(part.partId);
        part.arrHotSpot = DatabaseOperation::allHotSpotWithPartId(part.partId);
    }
    return parts;
}

// Stores the content of the first column only. The early return is needed because first() must not
// be called on an empty list. The results of the two inserts are not passed on: true here says
// nothing about them.
bool storeFirstPage(const QList<Part> &parts)
{
    if (parts.isEmpty()) return true;
    DatabaseOperation::insertHotSpot(parts.first().arrHotSpot, parts.first().partId);
    DatabaseOperation::insertNews(parts.first().arrDefaultNews, parts.first().partId);
    return true;
}

} // namespace

namespace DatabaseOperation {

QList<Part> allParts() { return readParts(db().query("select * from Part order by rowid"), readPart); }

QList<Part> allpartsWithParentId(const QString &parentId)
{
    return readParts(db().query("select * from Part where parentId=? order by rowid", {parentId}),
                     readWholePart);
}

bool insertParts(const QList<Part> &parts, const QString &parentId)
{
    QList<QVariantList> rows;
    // The parentId argument goes into every row, whatever the parts carry themselves, so the
    // delete of the next call with that parent finds them all.
    for (const Part &part : parts)
        rows.append({parentId, part.partId, part.partName, part.partOrder, part.orderStatus});
    return db().replaceRows(
               "delete from Part where parentId=?", {parentId},
               "INSERT INTO Part (parentId, partId,partName,partOrder,orderStatus) VALUES (?,?,?,?,?)",
               rows) &&
           storeFirstPage(parts);
}

bool insertRootParts(const QList<Part> &parts)
{
    QList<QVariantList> rows;
    // Here the parentId comes from each part, while the delete below looks for Part::firstLevel().
    // Callers must pass parts of that level; rows with another parent would not be replaced by the
    // next call.
    for (const Part &part : parts)
        rows.append({part.parentId, part.partId, part.partName, part.partOrder, part.orderStatus, part.icon,
                     part.image, part.bgColor, part.wordColor, part.partStyle, part.isContributor,
                     part.linkUrl});
    // The content of the first column is stored only after the columns themselves were, because &&
    // stops at a failure.
    return db().replaceRows(
               "delete from Part where parentId=?", {Part::firstLevel()},
               "INSERT INTO Part (parentId,partId,partName,partOrder,orderStatus,icon,image,bgColor,"
               "wordColor, partStyle, isContributor, linkUrl) VALUES (?,?,?,?,?,?,?,?,?,?,?,?)",
               rows) &&
           storeFirstPage(parts);
}

QList<News> allNewsWithPartId(const QString &partId)
{
    // The dates are compared as text, so newest first holds only for a format whose text order is
    // also its time order. Equal dates fall back to rowid.
    DatabaseRows rows =
        db().query("select * from News where partId=? order by createdDate desc, rowid", {partId});
    QList<News> items;
    qsizetype pinned = 0;
    while (rows.next()) {
        News item = readNews(rows);
        // Pinned items go behind the pinned ones already placed, others to the end, so both groups
        // keep the order of the query. With A, B pinned, C, D pinned, the list grows as A, then B
        // A, then B A C, then B D A C.
        const qsizetype place = item.onTop ? pinned++ : items.size();
        items.insert(place, std::move(item));
    }
    return items;
}

bool insertNews(const QList<News> &items, const QString &partId)
{
    QList<QVariantList> rows;
    for (const News &item : items) rows.append(newsRow(item, partId));
    return db().replaceRows(
        "delete from News where partId=?", {partId},
        "INSERT INTO News (partId,newsId,modifiedOn,newsTitle,content,publishMethod,newsUrl,"
        "newsPhoto,createdDate,onTop,commentCount,viewCount,picCount,praisesCount,photos,"
        "picMinMore,glods,AuthorityGroup,glodsArr,contributorId) "
        "VALUES (?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?)",
        rows);
}

QList<HotSpot> allHotSpotWithPartId(const QString &partId)
{
    DatabaseRows rows = db().query("select * from HotSpot where partId=? order by rowid", {partId});
    QList<HotSpot> headlines;
    while (rows.next()) headlines.append(readHotSpot(rows));
    return headlines;
}

bool insertHotSpot(const QList<HotSpot> &headlines, const QString &partId)
{
    QList<QVariantList> rows;
    for (const HotSpot &headline : headlines)
        rows.append({partId, headline.newsId, headline.imageUrl, headline.newsUrl, headline.aDId,
                     headline.content, headline.newsTitle, headline.hotSpotPhoto, headline.URL,
                     jsonText(headline.AuthorityGroup), jsonText(headline.glodsArrDic)});
    // The layout made by the schema step to version 1014 has the primary key (partId,newsId), so a
    // list that names the same newsId twice breaks it.
    return db().replaceRows(
        "delete from HotSpot where partId=?", {partId},
        "INSERT INTO HotSpot (partId,newsId,imageUrl,newsUrl,aDId,content,newsTitle,hotSpotPhoto,"
        "URL,AuthorityGroup,glodsArr) VALUES (?,?,?,?,?,?,?,?,?,?,?)",
        rows);
}

QList<AdNews> adNewsWithType(int type)
{
    DatabaseRows rows = db().query("select * from AdNews where adType=? order by rowid", {type});
    QList<AdNews> advertisements;
    while (rows.next()) {
        AdNews &advertisement = advertisements.emplaceBack();
        advertisement.ADId = rows.text("ADId");
        advertisement.imageUrl = rows.text("imageUrl");
        advertisement.URL = rows.text("URL");
        advertisement.content = rows.text("content");
        advertisement.IsPublicAd = rows.text("IsPublicAd");
    }
    return advertisements;
}

bool insertAdNews(const QList<AdNews> &advertisements, int type)
{
    QList<QVariantList> rows;
    // The type is taken from the argument and not from the advertisement, which matches the key of
    // the delete below.
    for (const AdNews &ad : advertisements)
        rows.append({type, ad.ADId, ad.imageUrl, ad.URL, ad.content, ad.IsPublicAd});
    return db().replaceRows(
        "delete from AdNews where adType=?", {type},
        "INSERT INTO AdNews (adType,ADId,imageUrl,URL,content,IsPublicAd) VALUES (?,?,?,?,?,?)", rows);
}

} // namespace DatabaseOperation
