// The outbox's pictures and voices: their files go to the server before their documents leave.
#include "Outbox.h"

#include <chat/conversation/ChatPartner.h>
#include <chat/pictures/NRTPhoto.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/services/ZVContactsUtil.h>
#include <chat/store/ChatNames.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/voice/Amr.h>
#include <chat/voice/StoredVoice.h>
#include <chat/voice/VoiceRecorderBaseVC.h>
#include <core/widgets/Toasts.h>
#include <kit/Background.h>
#include <kit/look/Photos.h>
#include <kit/text/Base64.h>

namespace {

// JPEG loses detail with each encoding. A resend starts from the stored copy, which outside
// advertisements has already been through 0.5, so it is encoded at 1.
constexpr double sentQuality = 0.5, resentQuality = 1;

// The agent of an advertisement may still be named while the file is on its way.
bool admitsFiles(ChatPartner &partner)
{
    // The network is checked first, for advertisements as well. They then pass without
    // admitsMessages, which downImageWithUrl asks once the file has arrived.
    if (!ZVCommunicationApi::isNetworkEnabled()) return ChatPartner::refuse(u"请检查网络"_s);
    return partner.isAdvertisement() || partner.admitsMessages();
}

bool goesNowhere(const ChatPartner &partner, const OwnMessage &message)
{
    return partner.look().kind == ConversationLook::System ||
           (message.kind == OwnMessage::Voice && partner.settings().sceneType == ChatScenes::withoutVoices);
}

// The file goes to the server, the text into the store. An empty file means that there is no
// picture to send.
struct EncodedPicture
{
    QByteArray file;
    QString storedText;
};

// For an advertisement the stored text comes from the picture itself and has no mark. Elsewhere it
// bears the picture mark and comes from the decoded JPEG, so the store shows what the other side
// gets.
EncodedPicture encodedForSending(QImage picture, bool inAdvertisement)
{
    const QByteArray file = Photos::jpeg(picture, sentQuality);
    if (file.isEmpty()) return {};
    if (inAdvertisement) return {file, NRTPhoto::image2String(picture)};
    picture = {}; // one photo in memory is enough
    return {file, MessageMarks::picture + NRTPhoto::image2String(Photos::decoded(file))};
}

OutgoingDocument documentWithoutAddress(const ChatPartner &partner, const OwnMessage &message)
{
    OutgoingDocument document = partner.document({.id = message.id});
    document.layout =
        partner.isAdvertisement() ? OutgoingDocument::AdvertisementFile : OutgoingDocument::File;
    if (message.kind == OwnMessage::Voice) document.soundtime = message.seconds;
    return document;
}

} // namespace

// Success comes as the uploader's signal and failure as a notification; both carry the message id,
// which is the key into m_uploads.
void Outbox::listenToUploads()
{
    connect(
        &m_uploader, &ZVPostMessageApi::downImageWithUrl, this,
        [this](const QString &path, qint32, const QString &messageId) { downImageWithUrl(path, messageId); });
    NotificationCenter::instance().observe(
        Notifications::chatUploadFailed, this, [this](const Notification &posted) {
            downLoagFailedWithMessageJid(posted.userInfo.value(u"messageId"_s).toString());
        });
}

void Outbox::sendImage(const Partner &partner, const std::function<QImage()> &read)
{
    if (!admitsFiles(*partner)) return;
    // read is called inside encode, so loading the photo is part of the background work and not of
    // this call.
    const auto encode = [read, inAdvertisement = partner->isAdvertisement()] {
        return encodedForSending(read(), inAdvertisement);
    };
    // The captured partner is a shared pointer, which keeps it alive until the encoding is done,
    // even if its screen has closed.
    inBackgroundForSure(encode, this, [this, partner = partner](const EncodedPicture &picture) {
        if (picture.file.isEmpty()) return Toasts::displayHudError(u"图片选择失败"_s);
        post(partner, OwnMessage::ofFile(OwnMessage::Picture, picture.file, picture.storedText));
    });
}

void Outbox::sendAudio(const Partner &partner, const QByteArray &amr)
{
    if (!admitsFiles(*partner)) return;
    // The store keeps the sound as text, the voice mark followed by Base64, while the raw bytes
    // are what gets uploaded.
    OwnMessage voice =
        OwnMessage::ofFile(OwnMessage::Voice, amr, MessageMarks::voice + BASE64::base64Encode(amr));
    voice.seconds = RecordedVoice::soundTime(amr);
    post(partner, voice);
}

void Outbox::resendVoice(const Partner &partner, const QString &messageId)
{
    const QByteArray amr = StoredVoice(*partner, messageId).sound();
    // Without a usable sound nothing is sent, and the stored result stays as it was.
    if (!Amr::isAmr(amr)) return;
    // Goes straight to upload and not through post, because the message is already stored under
    // this id.
    upload(
        partner,
        {.id = messageId, .kind = OwnMessage::Voice, .file = amr, .seconds = RecordedVoice::soundTime(amr)});
    Q_EMIT resultChanged(partner->conversation(), messageId);
}

void Outbox::resendPicture(const Partner &partner, const MessageModel &row)
{
    const QString id = row.messageGid;
    if (row.imagePhoto.isEmpty()) return;
    // Entered before the encoding starts, so the message counts as under way meanwhile, and a
    // failed encoding finds the entry it has to end.
    m_uploads.insert(id,
                     {partner, documentWithoutAddress(*partner, {.id = id, .kind = OwnMessage::Picture})});
    Q_EMIT resultChanged(partner->conversation(), id);
    // The stored picture is captured by value, since row is a reference that may be gone when the
    // work runs.
    inBackground([stored = row.imagePhoto] { return Photos::jpeg(Photos::decoded(stored), resentQuality); },
                 this,
                 [this, id](const QByteArray &file) {
                     if (file.isEmpty()) return downLoagFailedWithMessageJid(id);
                     m_uploader.postBytes(file, 0, ZVPostMessageApi::Picture, id);
                 });
}

void Outbox::upload(const Partner &partner, const OwnMessage &message)
{
    if (goesNowhere(*partner, message)) return sendMessageIsScuess(*partner, true, message.id);
    chatStore().saveContext(); // with its summary: the lists lead to the message also after a kill
    // Entered before the bytes are posted, because the answer brings only the id; partner and
    // document are found again through it.
    m_uploads.insert(message.id, {partner, documentWithoutAddress(*partner, message)});
    const bool isVoice = message.kind == OwnMessage::Voice;
    m_uploader.postBytes(message.file, 0, isVoice ? ZVPostMessageApi::Voice : ZVPostMessageApi::Picture,
                         message.id);
}

void Outbox::downImageWithUrl(QString path, const QString &messageId)
{
    // take looks up and removes in one step. An unknown id, or a second report for the same one,
    // yields a null partner and is ignored.
    auto [partner, document] = m_uploads.take(messageId);
    if (!partner) return;
    // Backslashes are dropped, so the path \/a\/b.jpg becomes /a/b.jpg behind the download
    // address.
    document.message = ZVContactsUtil::getDownLoadUrl() + path.remove(u'\\');
    // The first admission check for a new advertisement file, as admitsFiles let it pass; a
    // refusal leaves the message stored as not delivered.
    if (partner->isAdvertisement() && !partner->admitsMessages())
        sendMessageIsScuess(*partner, false, messageId);
    else
        deliver(partner, document);
    Q_EMIT uploadEnded(partner->conversation());
}

void Outbox::downLoagFailedWithMessageJid(const QString &messageId)
{
    const Partner partner = m_uploads.take(messageId).partner;
    if (!partner) return;
    // The message stays in the store as not delivered, so it can be resent under the same id.
    sendMessageIsScuess(*partner, false, messageId);
    Q_EMIT uploadEnded(partner->conversation());
}
