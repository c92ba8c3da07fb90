/*
 * Turns a picture or a voice recording into an OwnMessage that carries both the bytes to upload
 * and the text the store keeps. Both ways first ask whether the partner admits files. A voice is
 * then made at once, while a picture is read and encoded in the background and handed to a
 * callback.
 */
#include "OwnFiles.h"

#include <chat/conversation/ChatPartner.h>
#include <chat/pictures/NRTPhoto.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/ChatNames.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/Background.h>
#include <kit/look/Photos.h>
#include <kit/text/Base64.h>

namespace {

// The agent of an advertisement may still be named while the file is on its way.
bool admitsFiles(ChatPartner &partner)
{
    if (!ZVCommunicationApi::isNetworkEnabled()) return ChatPartner::refuse(u"请检查网络"_s);
    return partner.isAdvertisement() || partner.admitsMessages();
}

struct EncodedPicture
{
    QByteArray file;
    QString storedText;
};

// An empty file means that the encoding failed; the callback below relies on this. In an
// advertisement the stored text comes from the original picture, elsewhere from the JPEG as it is
// sent, behind the picture mark.
EncodedPicture encodedForSending(QImage picture, bool inAdvertisement)
{
    constexpr double quality = 0.5;
    const QByteArray file = Photos::jpeg(picture, quality);
    if (file.isEmpty()) return {};
    if (inAdvertisement) return {file, NRTPhoto::image2String(picture)};
    picture = {}; // one photo in memory is enough
    return {file, MessageMarks::picture + NRTPhoto::image2String(Photos::decoded(file))};
}

} // namespace

void OwnFiles::picture(ChatPartner &partner, const std::function<QImage()> &read, QObject *context,
                       const std::function<void(const OwnMessage &)> &ready)
{
    if (!admitsFiles(partner)) return;
    // Only a flag is taken from the partner, so the background work holds no reference to it.
    const auto encode = [read, inAdvertisement = partner.isAdvertisement()] {
        return encodedForSending(read(), inAdvertisement);
    };
    inBackgroundForSure(encode, context, [ready = ready](const EncodedPicture &picture) {
        if (picture.file.isEmpty()) return Toasts::displayHudError(u"图片选择失败"_s);
        ready(OwnMessage::ofFile(MessageKind::Picture, picture.file, picture.storedText));
    });
}

std::optional<OwnMessage> OwnFiles::voice(ChatPartner &partner, const QByteArray &amr)
{
    if (!admitsFiles(partner)) return std::nullopt;
    return OwnMessage::ofFile(MessageKind::Voice, amr, MessageMarks::voice + BASE64::base64Encode(amr));
}
