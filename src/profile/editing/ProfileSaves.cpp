/*
 * Works through a queue of profile changes whose head is the one under way. A record is sent at
 * once, a photo after it was scaled in the background, and both come back to answered(), which
 * stores the new profile and tells the outcome. finish() then takes the head off and starts the
 * next, so every path out of a save has to end there, or the queue stands still.
 */
#include "ProfileSaves.h"

#include <QCoreApplication>
#include <QUrl>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/Background.h>
#include <kit/Log.h>
#include <kit/look/Photos.h>
#include <kit/network/WebAddress.h>

namespace {

QString photoAsSent(const QImage &photo)
{
    // The proportions are not kept: 400 by 200 pixels are squeezed into 200 by 200, so a picture
    // should be square before it gets here.
    const QImage small = photo.scaled(200, 200, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    return QString::fromLatin1(Photos::jpeg(small, 1.0).toBase64());
}

// Empty unless the reply is a web address, quoted or bare.
QString photoAddressIn(const BSAPIResponse &response)
{
    // Removing backslashes undoes the escaped slashes of a JSON string: "a\/b" in quotes becomes
    // a/b.
    const QString text = QString::fromUtf8(response.dataResponse).remove(u'"').remove(u'\\').trimmed();
    const QUrl address(text);
    return WebAddress::isWeb(address) && !address.host().isEmpty() ? text : QString();
}

// The stored profile with what the service has taken; none when it has not.
std::optional<UserMessage> profileAfter(const ProfileEdit &edit, const BSAPIResponse &response)
{
    if (response.resStatusCode != 200) return {};
    // Read when the answer is in, so that only the edited field changes in what is stored by then.
    UserMessage profile = UserControl::profileOfCurrentUser();
    if (edit.field == ProfileEdit::Photo) {
        profile.userHeadUrl = photoAddressIn(response);
        return profile.userHeadUrl.isEmpty() ? std::nullopt : std::optional(profile);
    }
    // The body must be exactly these four letters; status 200 alone does not count as saved.
    if (response.dataResponse != "true") return {};
    if (edit.field == ProfileEdit::Nickname) profile.userName = edit.text;
    if (edit.field == ProfileEdit::Signature) profile.persionalized = edit.text;
    if (edit.field == ProfileEdit::Sex) profile.sexNum = edit.sexNum;
    return profile;
}

void tellOutcome(ProfileEdit::Field field, bool saved)
{
    // Indexed by ProfileEdit::Field, so the order must match: Sex is 2 and finds the third entry.
    const QStringList deeds{u"昵称保存"_s, u"个性签名保存"_s, u"性别保存"_s, u"头像上传"_s};
    Toasts::displayHudError(deeds[field] + (saved ? u"成功"_s : u"失败"_s));
}

} // namespace

ProfileSaves &ProfileSaves::instance()
{
    static auto *const saves = new ProfileSaves(QCoreApplication::instance());
    return *saves;
}

bool ProfileSaves::hasNetwork()
{
    const bool isReachable = APIRequest::isReachable();
    if (!isReachable) Toasts::displayHudError(u"网络中断，请检查网络"_s);
    return isReachable;
}

void ProfileSaves::save(const ProfileEdit &edit, QObject *context, const Done &done)
{
    m_saves.enqueue({edit, context, done});
    // A size of one means that nothing was under way; otherwise finish() will get to this save.
    if (m_saves.size() == 1) sendNext();
}

// Asked before sending, after a photo was scaled and when the answer is in, since the user can
// change in between. A save that fails this test ends as not saved, without a message. The queue
// must not be empty here.
bool ProfileSaves::isForCurrentUser() const
{
    return UserControl::hasCerUserLogin() && m_saves.head().edit.userId == UserControl::userId();
}

void ProfileSaves::sendNext()
{
    if (!isForCurrentUser()) return finish(false);
    const ProfileEdit &edit = m_saves.head().edit;
    if (edit.field != ProfileEdit::Photo) return sendRecord(edit);
    inBackground([photo = edit.photo] { return photoAsSent(photo); }, this,
                 [this](const QString &base64) { sendPhoto(base64); });
}

// What is not known of the user yet is null, and so stays out of the record.
void ProfileSaves::sendRecord(const ProfileEdit &edit)
{
    const UserMessage stored = UserControl::profileOfCurrentUser();
    NetEngine::ProfileChange record{
        .nickName = stored.userName, .personalized = stored.persionalized, .userId = edit.userId};
    if (edit.field == ProfileEdit::Signature) record.personalized = edit.text;
    if (edit.field == ProfileEdit::Sex) record.sex = edit.sexNum;
    // The stored sex goes along with a new nickname, but not with a new signature.
    if (edit.field == ProfileEdit::Nickname) {
        record.nickName = edit.text;
        record.sex = int(stored.sexNum);
    }
    NetEngine::sharedInstance()->updateUserInfo(
        record, this, [this](const BSAPIResponse &response) { answered(response); });
}

void ProfileSaves::sendPhoto(const QString &base64)
{
    if (!isForCurrentUser()) return finish(false);
    NetEngine::sharedInstance()->umSetUserPhotoBase64(
        base64, UserControl::userId(), this, [this](const BSAPIResponse &response) { answered(response); });
}

void ProfileSaves::answered(const BSAPIResponse &response)
{
    if (!isForCurrentUser()) return finish(false);
    // A copy, because finish() removes the head and sexText is still needed after it.
    const ProfileEdit edit = m_saves.head().edit;
    const std::optional<UserMessage> profile = profileAfter(edit, response);
    const bool stored = profile && UserControl::updateCurrentUserMessage(*profile);
    // Here the service has the photo but the phone could not store its address, so neither success
    // nor failure is told.
    if (profile && !stored && edit.field == ProfileEdit::Photo)
        qCWarning(moduleLog, "the new photo's address could not be stored");
    else
        tellOutcome(edit.field, stored);
    m_stored += stored;
    // The profile is stored and counted by now, so the next save, which finish() starts, builds
    // its record on it.
    finish(stored);
    if (stored) UserControl::announceProfile(*profile, edit.sexText);
}

void ProfileSaves::finish(bool saved)
{
    // Taken off first, so that sendNext() finds the next save at the head. If that one ends at
    // once, finish() runs again inside this call, and its callback comes before this one's.
    const Save ended = m_saves.dequeue();
    if (isBusy()) sendNext();
    if (ended.context) ended.done(saved);
}
