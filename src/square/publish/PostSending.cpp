/*
 * Carries one post through a chain of asynchronous steps: the network test, the stored copies of
 * the photos, one upload after another, then a single request with all addresses. Each step starts
 * the next from its callback, with this object as the context. The uploads gather their addresses
 * in m_imageUrls, which the request joins and the outcome counts. Both outcomes, answered() with a
 * success and fail(), schedule the deletion and then emit one signal.
 */
#include "PostSending.h"

#include "HDUploadCenter.h"

#include <QJsonArray>
#include <QJsonObject>
#include <kit/network/Reachability.h>
#include <kit/storage/Files.h>
#include <kit/text/Pattern.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDHttpRequest.h>
#include <square/data/HDUserDefault.h>

namespace {

QString publishingWentWrong() { return u"发布广场内容异常，请稍后再试"_s; }

// A copy without a path and one that reads as empty both become nullopt, which the upload answers
// with a failure. An empty QByteArray would count there as a file to send.
std::optional<QByteArray> bytesOfCopy(const HDSelectImage &photo)
{
    const QByteArray bytes = photo.localPath.isEmpty() ? QByteArray() : Files::read(photo.localPath);
    return bytes.isEmpty() ? std::nullopt : std::optional(bytes);
}

} // namespace

PostSending::PostSending(const QString &content, const ChosenPhotos &photos, QObject *parent)
    : QObject(parent), m_content(content), m_photos(photos)
{
}

void PostSending::start()
{
    Reachability::instance().renew(Endpoints::host(u"net"_s), this, [this](bool isReachable) {
        if (!isReachable) return fail(u"当前网络未连接，您只能使用部分功能"_s);
        PhotoCopies::store(m_photos, this, [this](const ChosenPhotos &stored) { uploadImages(stored); });
    });
}

// A topic keeps both its marks, and between them stand only letters, digits and the Chinese
// characters of the range: "#a1#" is one, "#a b#" is none because of the space.
QJsonValue PostSending::splitTopics(const QString &text)
{
    QJsonArray topics;
    for (const QString &tag : Pattern::matches(uR"((#[a-zA-Z0-9\u4e00-\u9fa5]+?#))"_s, text))
        topics.append(QJsonObject{{u"Topic"_s, tag}});
    return topics.isEmpty() ? QJsonValue() : topics;
}

// A photo that does not arrive is left out.
void PostSending::uploadImages(ChosenPhotos photos)
{
    // The end of the chain. Only a post whose chosen photos all failed is given up: with 3 chosen
    // and 2 arrived it goes out, and so does one that never had photos.
    if (photos.isEmpty())
        return !m_photos.isEmpty() && m_imageUrls.isEmpty() ? fail(publishingWentWrong())
                                                            : postPublicRequest();
    // The list is this call's own copy and shrinks by one. The callback holds the rest, so the
    // next upload starts only after this one has answered, and the addresses keep the order of the
    // photos.
    const auto bytes = bytesOfCopy(photos.takeFirst());
    HDUploadCenter::uploadWithFileData(bytes, HDCommonCore::GUID(), kUploadDefaultStep, this,
                                       [this, photos](bool ok, const QString &, const QString &address) {
                                           // After a failure the address covers only part of the
                                           // file, so it must not be kept.
                                           if (ok) m_imageUrls += address;
                                           uploadImages(photos);
                                       });
}

void PostSending::postPublicRequest()
{
    constexpr int pictureText = 9;
    // Tested only now because the uploads take time, and the ids below are read at this moment.
    if (!m_user.isStillThere()) return fail(publishingWentWrong());
    m_isPosting = true;
    const QString addresses = m_imageUrls.join(u',');
    const QJsonObject dto{{u"UserId"_s, HDUserDefault::userId()},
                          {u"AppId"_s, HDUserDefault::appId()},
                          {u"Content"_s, m_content},
                          {u"Source"_s, pictureText},
                          {u"Topic"_s, splitTopics(m_content)},
                          {u"PhotoUrl"_s, addresses},
                          {u"SmPhotoUrl"_s, addresses}};
    HDHttpRequest::requestWithURL(
        SquareAddress::addData(u"AddKQSPicText"_s), QJsonObject{{u"dto"_s, dto}}, this,
        [this](const QJsonValue &reply) { answered(reply); }, [this] { fail({}); }, HDHttpRequest::Outcome);
}

void PostSending::answered(const QJsonValue &reply)
{
    if (!Values::flag(reply[u"IsSuccess"])) {
        const QString message = Values::text(reply[u"Message"]);
        return fail(HDCommonCore::isBlankString(message) ? publishingWentWrong() : message);
    }
    HDNoticeMain post;
    post.noticeid = Values::text(reply[u"Data"][u"Id"]);
    post.sendtime = Values::text(reply[u"Data"][u"SubTime"]);
    // The deletion waits for the event loop, so the members are still valid in the signal's
    // arguments and during directly connected slots.
    deleteLater();
    Q_EMIT published(post, m_imageUrls.size() < m_photos.size());
}

void PostSending::fail(const QString &reason)
{
    deleteLater();
    Q_EMIT failed(reason);
}
