/*
 * Makes the records that the pages show, out of either a service's JSON or a stored HDCSquareMain.
 * Both ways fill nearly the same fields and share the helpers for the post time and the link data,
 * so a page need not know where a post came from. The differences are that topics come only from
 * JSON and hot entries only from the store. The other methods work on finished records or on their
 * address texts.
 */
#include "HDNoticeMain.h"

#include "ObjectList.h"

#include <QJsonDocument>
#include <kit/text/Values.h>
#include <square/data/HDCommonCore.h>

namespace {

QString namelessAuthor() { return u"佚名"_s; }

// Gives text for the reader. Neither builder of a post keeps the raw SubTime, so posts cannot be
// sorted by it later.
QString postTimeOf(const QString &dateText)
{
    return HDCommonCore::dateToString(HDCommonCore::getDate(dateText), HDCommonCore::postTimeFormat);
}

// Brings a number to one written form, so that source can be compared with texts such as 8. An
// empty value stays a null string and does not turn into 0.
QString numberText(const QJsonValue &value)
{
    return Values::text(value).isEmpty() ? QString() : QString::number(Values::integer(value));
}

HDNoticeData linkIn(const QString &linkText)
{
    // The link is JSON inside a JSON text and needs a parse of its own. Text that does not parse
    // gives an empty object, so every field is then read as a missing one and no error is told.
    const QJsonObject link = QJsonDocument::fromJson(linkText.toUtf8()).object();
    const auto text = [&](QStringView key) { return Values::text(link[key]); };
    const auto address = [&](QStringView key) { return HDNoticeMain::strURLJSON(text(key)); };
    return {.appId = text(u"AppId"),
            .appName = text(u"AppName"),
            .appType = text(u"AppType"),
            .content = text(u"Content"),
            .Id = text(u"Id"),
            .photoURL = address(u"PhotoUrl"),
            .shareURL = address(u"ShareUrl"),
            .smPhotoURL = address(u"SmPhotoUrl"),
            .title = text(u"Title"),
            .userIcon = address(u"UserIcon"),
            .userId = text(u"UserId"),
            .userName = text(u"UserName")};
}

// The key id is in lower case here, unlike Id in posts, comments and praises; JSON keys are told
// apart by case.
HDHotTopic topicOfPost(const QJsonObject &object)
{
    return {.topicContent = Values::text(object[u"Topic"]), .topicId = Values::text(object[u"id"])};
}

// By their texts: what was added on this phone begins with a backslash, and so stands above all others.
template <typename Record, typename Stored>
QList<Record> newestFirst(const QList<Stored> &stored, Record (*read)(const Stored &))
{
    // Copied in reverse before the stable sort, so that of equal times the one stored last comes
    // first. Stored as A 10:00, B 10:00, C 09:00, they are copied as C, B, A and end as B, A, C.
    QList<Record> records(stored.size());
    std::transform(stored.rbegin(), stored.rend(), records.begin(), read);
    std::ranges::stable_sort(records, std::greater(), &Record::time);
    return records;
}

} // namespace

// noticeid takes the comment's own Id. In HDNoticePraise the own Id goes to praiseid, and noticeid
// takes KQSInfoId instead.
HDNoticeComment HDNoticeComment::hdNoticeCommentWithDict(const QJsonObject &object)
{
    const auto text = [&](QStringView key) { return Values::text(object[key]); };
    return {.noticeid = text(u"Id"),
            .userid = text(u"UserId"),
            .userinfo = HDOrgUserInfoShortDTO::writerOf(object),
            .replyuid = text(u"CometUserId"),
            .content = text(u"CometContent"),
            .cometAudio = text(u"CometAudio"),
            .time = text(u"SubTime"),
            .appId = text(u"AppId")};
}

HDNoticeComment HDNoticeComment::hdNoticeCommentWithHDCSquareComment(const HDCSquareComment &stored)
{
    // The inner braces take name, icon and id in that order. All three are texts, so the compiler
    // would not notice a swap.
    return {.noticeid = stored.commentId,
            .userid = stored.userId,
            .userinfo = {stored.userName, stored.userIcon, stored.userId},
            .replyuid = stored.cometUserId,
            .content = stored.cometContent,
            .cometAudio = stored.cometAudio,
            .time = stored.subTime,
            .appId = stored.appId};
}

HDNoticePraise HDNoticePraise::hdNoticePraiseWithDict(const QJsonObject &object)
{
    const auto text = [&](QStringView key) { return Values::text(object[key]); };
    return {.praiseid = text(u"Id"),
            .noticeid = text(u"KQSInfoId"),
            .userid = text(u"UserId"),
            .userinfo = HDOrgUserInfoShortDTO::writerOf(object),
            .cometUserId = text(u"CometUserId"),
            .time = text(u"SubTime"),
            .appId = text(u"AppId"),
            .appName = text(u"AppName"),
            .appType = Values::int32(object[u"AppType"])};
}

HDNoticePraise HDNoticePraise::hdNoticePraiseWithHDCSquareSupport(const HDCSquareSupport &stored)
{
    return {.praiseid = stored.supportId,
            .noticeid = stored.kQSInfoId,
            .userid = stored.userId,
            .userinfo = {stored.userName, stored.userIcon, stored.userId},
            .cometUserId = stored.cometUserId,
            .time = stored.subTime,
            .appId = stored.appId,
            .appName = stored.appName,
            .appType = stored.appType};
}

HDNoticeMain HDNoticeMain::HDNoticeMainWithDict(const QJsonObject &object)
{
    const auto text = [&](QStringView key) { return Values::text(object[key]); };
    // The post's own id is noticeid; userid and Id both hold its author's. Designated initializers
    // must keep the order in which the fields are declared, and a field left out, as hotDatas is
    // here, takes its default.
    return {.noticeid = text(u"Id"),
            .userid = text(u"UserId"),
            .Id = text(u"UserId"),
            .userinfo = HDOrgUserInfoShortDTO::writerOf(object),
            .userName = Values::text(object[u"UserName"], namelessAuthor()),
            .userIcon = text(u"UserIcon"),
            .content = text(u"Content"),
            .sendtime = postTimeOf(text(u"SubTime")),
            .photourl = text(u"PhotoUrl"),
            .smphoto_url = text(u"SmPhotoUrl"),
            .source = numberText(object[u"Source"]),
            .label = text(u"Label"),
            .appId = text(u"AppId"),
            .appName = text(u"AppName"),
            .appDownloadUrl = text(u"AppDownloadUrl"),
            .iosPackage = text(u"IsoPackage"),
            .hasMoreComment = numberText(object[u"hasMoreComment"]),
            .data = linkIn(text(u"Data")),
            .comments = objectList(object[u"Comment"], HDNoticeComment::hdNoticeCommentWithDict),
            .supports = objectList(object[u"Support"], HDNoticePraise::hdNoticePraiseWithDict),
            .topic = objectList(object[u"Topic"], topicOfPost)};
}

// Only a null name is replaced by the nameless author; an empty one that is not null stays empty.
// A stored source is always written as a number, so 0 appears as the text 0 where JSON without a
// source gives an empty text. For kind the two are the same.
HDNoticeMain HDNoticeMain::HDNoticeMainWithHDCSquareMain(const HDCSquareMain &stored)
{
    return {.noticeid = stored.mainId,
            .userid = stored.userId,
            .Id = stored.userId,
            .userinfo = {stored.userName, stored.userIcon, stored.userId},
            .userName = stored.userName.isNull() ? namelessAuthor() : stored.userName,
            .userIcon = stored.userIcon,
            .content = stored.content,
            .sendtime = postTimeOf(stored.subTime),
            .photourl = stored.photoUrl,
            .smphoto_url = stored.smPhotoUrl,
            .source = QString::number(stored.source),
            .label = stored.label,
            .appId = stored.appId,
            .appName = stored.appName,
            .appDownloadUrl = stored.appDownloadUrl,
            .iosPackage = stored.isoPackage,
            .hasMoreComment = QString::number(stored.hasMoreComment),
            .data = linkIn(stored.data),
            .comments = newestFirst(stored.comments, HDNoticeComment::hdNoticeCommentWithHDCSquareComment),
            .supports = newestFirst(stored.supports, HDNoticePraise::hdNoticePraiseWithHDCSquareSupport),
            .hotDatas = stored.hotDatas};
}

QStringList HDNoticeMain::addressesIn(const QString &photoList)
{
    constexpr qsizetype most = 30;
    // Empty parts are kept: a,,b gives three entries, and an empty text gives one empty entry, not
    // an empty list. Whatever follows the thirtieth is dropped.
    return photoList.split(u',').mid(0, most);
}

QString HDNoticeMain::strURLJSON(const QString &address)
{
    // Undoes slashes that are still escaped after parsing: img\/a.png becomes img/a.png.
    return HDCommonCore::shown(address).replace(u"\\/"_s, u"/"_s);
}

HDNoticeMain::Kind HDNoticeMain::kind() const
{
    // An empty source, or one that is no number, counts as 0 and so is a link, as are 6 and 8,
    // which PostLinks treats specially.
    switch (source.toInt()) {
    case 9:
        return Kind::PictureText;
    case 11:
    case 12:
    case 14:
    case 17:
        return Kind::HotEntries;
    case 13:
        return Kind::HotTopic;
    default:
        return Kind::Link;
    }
}

bool HDNoticeMain::hasId(const QString &id) const
{
    // The blank test comes first, or a blank id would match a post that has none. AB-1 and ab-1
    // are the same post.
    return !HDCommonCore::isBlankString(id) && noticeid.compare(id, Qt::CaseInsensitive) == 0;
}

// Gives the first praise by this user, or null. The pointer leads into supports, so it must not be
// used after that list has changed or the record is gone. Unlike hasId, the comparison heeds case.
const HDNoticePraise *HDNoticeMain::praiseBy(const QString &userId) const
{
    const auto praise = std::ranges::find(supports, userId, &HDNoticePraise::userid);
    return praise == supports.end() ? nullptr : &*praise;
}
