/*
 * Builds what an article or photo set gives away: entries for the square and, by target type, a
 * record with an optional icon. Both start from pageOf, but the link for targets also names the
 * app and the source. Whether a target has a key decides, outside text messages, how much it gets.
 */
#include "NewsShare.h"

#include "SquareShare.h"

#include <QUrl>
#include <core/service/NetEngine.h>
#include <kit/storage/Bundle.h>
#include <kit/text/TextCut.h>
#include <session/Endpoints.h>

namespace {

constexpr int weiboLength = 140;
constexpr QSize iconSize(250, 250);

QString pageOf(const News &news, SharedKind kind)
{
    const QString path = kind == SharedKind::Article ? u"/view/Index?id="_s : u"/AtlasBrowse?id="_s;
    // Encoding keeps an & in the id from being read as the start of another parameter; parcelFor
    // appends its own behind it.
    return Endpoints::base(u"news"_s) + path + QString::fromLatin1(QUrl::toPercentEncoding(news.newsId));
}

// A title that would fill a message takes no more of it than one to Weibo has room for.
QString heading(const News &news)
{
    return u"#%1#【%2】"_s.arg(Bundle::infoText(Bundle::displayName),
                               TextCut::abridged(news.newsTitle, weiboLength));
}

// The gaps do not count, and only the summary is cut.
QString weiboText(const News &news, const QString &link, const QString &gap)
{
    const QString head = heading(news);
    // A head of 20 and a link of 50 characters leave 70 for the summary; two gaps of two spaces
    // then make 144 in all.
    return head + gap + TextCut::left(news.content, weiboLength - head.size() - link.size()) + gap + link;
}

QString setPhoto(const News &news) { return news.photos.value(u"PhotoAdress").toString(); }

ShareIcon thumbnail(const QString &picture)
{
    // What follows the last fileURL= is taken, or the whole text if there is none. The arg calls
    // apply to the last literal alone, so percent codes in the picture's address are not taken for
    // placeholders.
    return {Endpoints::base(u"file"_s) + u"/Zenvor.VDQ.BaseApp.FileServer.UI/FileManage/GetImageThumbnail"_s +
            u"?imgURL="_s + picture.section(u"fileURL="_s, -1) +
            u"&width=%1&height=%2"_s.arg(iconSize.width()).arg(iconSize.height())};
}

ShareIcon iconOf(const News &news, SharedKind kind, bool hasKey)
{
    const bool isSet = kind == SharedKind::PhotoSet;
    if (!news.newsPhoto.isEmpty())
        return isSet ? ShareIcon{news.newsPhoto, iconSize} : thumbnail(news.newsPhoto);
    const QString photo = setPhoto(news);
    const bool isUsable = !isSet   ? !photo.isEmpty()
                          : hasKey ? !photo.isEmpty() && photo != u"<null>"
                                   : !news.photos.isEmpty();
    // An unusable photo gives an empty ShareIcon, not an empty optional, so the parcel still has
    // an icon to load.
    return isUsable ? thumbnail(photo.section(u"&widht="_s, 0, 0)) : ShareIcon();
}

} // namespace

// A photo set's post, too, leads to the article page.
QVariantMap NewsShare::squareEntries() const
{
    return SquareShare::entries(SquareShare::sharer(SquareShare::Source::News),
                                {.title = news.newsTitle,
                                 .content = news.content,
                                 .photoUrl = news.newsPhoto.isEmpty() ? setPhoto(news) : news.newsPhoto,
                                 .shareUrl = pageOf(news, SharedKind::Article)});
}

std::optional<NewsShare::Parcel> NewsShare::parcelFor(ShareType type) const
{
    const QString link = pageOf(news, kind) + u"&appId="_s + NetEngine::appId() + u"&source=share"_s;
    // The content repeats shareGotoUrl letter for letter, because withLink in PopShareBox finds
    // the address by exact match.
    if (type == ShareType::TextMessage)
        return Parcel{{.shareContent = heading(news) + link, .shareGotoUrl = link}};
    const bool hasKey = ShareTargets::isHaveLegalAppkey(type);
    if (!hasKey && type == ShareType::Weibo) return Parcel{{.shareContent = weiboText(news, link, {})}};
    if (!hasKey && (type == ShareType::QQ || type == ShareType::Qzone)) return {};
    const QString text = type == ShareType::Weibo ? weiboText(news, link, u"  "_s) : news.content;
    return Parcel{{.shareContent = text, .shareTopic = news.newsTitle, .shareGotoUrl = link},
                  iconOf(news, kind, hasKey)};
}
