/*
 * Gathers the text and photos of a new post and hands both to a PostSending. Album, camera and
 * preview give back a whole list of photos, which getUserSelectedPhotos puts in the place of the
 * old one before the send button and the tiles follow. m_progress is also the sign that work is
 * going on: while it stands, sending does nothing, and going back leads to endSending instead of
 * closing. A published post closes the screen first and reaches the callback last.
 */
#include "HDPublishViewController.h"

#include "HDSeeUserPhotosViewController.h"
#include "HDSelectedPhotoViewController.h"
#include "PostSending.h"

#include <core/pictures/camera/CameraScreen.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Files.h>
#include <kit/text/TextCut.h>
#include <square/HDSquare.h>
#include <square/SquareRouter.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDUserDefault.h>

namespace {

// The alert in tellTooLong names this number in its text, so both must change together.
constexpr qsizetype longestPost = 500;
constexpr int photosInARow = 3;

QString thoughtsPlaceholder() { return u"这一刻的想法..."_s; }

FieldStyle postFieldStyle()
{
    return {.name = u"post text"_s,
            .pixelSize = 18,
            .keepsWords = false,
            .lineWidth = 280,
            .heights = {.least = 30, .most = 94},
            .length = {LengthRule::Cut, longestPost},
            .sendable = FieldStyle::Sendable::Always};
}

// Over the window when there is no screen.
void toastOfPublishing(const QString &text, ViewController *screen)
{
    if (!text.isEmpty()) Hud::show({.text = text, .lifetime = 3'000}, screen);
}

} // namespace

HDPublishViewController::HDPublishViewController()
    : ViewController(u"News/Square/PublishView.qml"_s),
      m_nav(CustomNav::defaultCustomNav(
          u"发布"_s, this, [this] { clcikBack(); },
          {.action = [this] { clcikSend(); }, .text = u"发送"_s, .enabled = false})),
      m_inputView(postFieldStyle(), this)
{
    setTitle(u"发布"_s);
    m_nav->setColor(HDSquare::sharedHDSquare().getNavColor());
    m_inputView.setPlaceholder(thoughtsPlaceholder());
    connect(&m_inputView, &GrowingField::textChanged, this, &HDPublishViewController::showSendState);
    connect(&m_inputView, &GrowingField::composingChanged, this, &HDPublishViewController::showSendState);
    connect(&m_inputView, &GrowingField::editingChanged, this, &HDPublishViewController::showPlaceholder);
    connect(&m_inputView, &GrowingField::tooLong, this, &HDPublishViewController::tellTooLong);
    connect(&m_inputView, &GrowingField::sendWanted, this, &HDPublishViewController::clcikSend);
    // Destroying the QTemporaryDir deletes the folder with the shots, so quitting clears it even
    // if this screen is not destroyed by then.
    connect(qApp, &QCoreApplication::aboutToQuit, this, [this] { m_shots.reset(); });
}

bool HDPublishViewController::hasSomethingToSend() const
{
    // Letters still held by the input method count too, so the send button wakes before they are
    // committed.
    return !HDCommonCore::isBlankString(m_inputView.text() + m_inputView.composing()) ||
           !userPhotos().isEmpty();
}

void HDPublishViewController::showSendState()
{
    m_nav->part(CustomNav::Right)->setEnabled(hasSomethingToSend());
}

void HDPublishViewController::showPlaceholder()
{
    // Without focus the hint comes back only while there is nothing to send; once photos are
    // chosen, the placeholder stays as it was.
    if (m_inputView.isFirstResponder())
        m_inputView.setPlaceholder({});
    else if (!hasSomethingToSend())
        m_inputView.setPlaceholder(thoughtsPlaceholder());
}

void HDPublishViewController::tellTooLong()
{
    Alert::show(u"提示"_s, u"分享内容最多500个字"_s, {u"确定"_s});
    closekeyboard();
}

void HDPublishViewController::insertTopic()
{
    // The callback may come when this screen is gone, hence the QPointer. With 495 characters and
    // a topic of 10 the whole is 505: it is cut, and the reader is told.
    SquareRouter::push(this, SquareRouter::topicPicker([screen = QPointer(this)](const QString &topic) {
                           if (!screen) return;
                           const QString whole = screen->m_inputView.text() + topic;
                           screen->m_inputView.setText(TextCut::left(whole, longestPost));
                           if (whole.size() > longestPost) screen->tellTooLong();
                       }));
}

void HDPublishViewController::getUserSelectedPhotos(const ChosenPhotos &photos)
{
    m_userPhotos.replace(photos);
    showSendState();
    Q_EMIT photosChanged();
}

double HDPublishViewController::photoScrollViewHight() const
{
    // The rows leave room for the add tile: 0 to 2 photos give 110, 3 to 5 give 210, 6 or more
    // 300. Nine photos would make index 3, which qMin holds to the last entry.
    constexpr double heights[] = {110, 210, 300};
    return heights[qMin(m_userPhotos.count() / photosInARow, 2)];
}

QRectF HDPublishViewController::photoTile(int index) const
{
    // Tiles of 90 stand 95 apart: index 4 is column 1 in row 1, at (105, 105).
    return QRect(10 + 95 * (index % photosInARow), 10 + 95 * (index / photosInARow), 90, 90);
}

QRectF HDPublishViewController::addTile() const
{
    const int count = m_userPhotos.count();
    if (count >= HDSelectedPhotoViewController::mostPhotos) return {};
    // A full row sends the add tile to the start of the next: 3 photos put it at (10, 105).
    // Otherwise it stands 100 to the right of the last photo, so 4 photos put it at (110, 105).
    return count % photosInARow == 0 ? photoTile(count) : photoTile(count - 1).translated(100, 0);
}

void HDPublishViewController::pushToShareImage()
{
    closekeyboard();
    Alert::showSheet({}, {u"拍照"_s, u"从相册选择"_s, u"取消"_s}, this, [this](int button) {
        if (button == 0) CameraScreen::takePhoto(this, [this](const CameraShot &shot) { takeShot(shot); });
        if (button == 1) openAlbum();
    });
}

void HDPublishViewController::openAlbum()
{
    // Only a refusal stops here; in any other state of access the picker opens.
    if (PhotoAlbum::access() == Access::Denied) {
        Alert::show(u"无法发问相册"_s, u"请在“设置-隐私-照片”选项中允许泽沃访问你的照片"_s, {u"OK"_s});
        return;
    }
    auto *picker = new HDSelectedPhotoViewController(userPhotos());
    connect(picker, &HDSelectedPhotoViewController::userSelectedPhotos, this,
            &HDPublishViewController::getUserSelectedPhotos);
    SquareRouter::push(this, picker);
}

void HDPublishViewController::takeShot(const CameraShot &shot)
{
    if (shot.outcome == CameraShot::Outcome::Cancelled) return;
    if (shot.outcome != CameraShot::Outcome::Taken) {
        Alert::show(u"提示信息"_s, u"启动相机失败"_s, {u"取消"_s});
        return;
    }
    // One folder serves the shots of this screen, and one that could not be made is tried again at
    // the next shot. Until then its path is empty, which storeShot answers with a photo without
    // image.
    if (!m_shots || !m_shots->isValid()) m_shots.emplace(Files::caches() + u"/shots"_s);
    showProgress(true);
    PhotoCopies::storeShot(shot.picture, m_shots->path(), this, [this](const HDSelectImage &photo) {
        showProgress(false);
        if (photo.image.isEmpty()) return toastOfPublishing(u"保存失败"_s, this);
        getUserSelectedPhotos(userPhotos() + ChosenPhotos{photo});
    });
}

void HDPublishViewController::clickPhoto(int index)
{
    auto *preview = new HDSeeUserPhotosViewController(userPhotos(), index);
    connect(preview, &HDSeeUserPhotosViewController::userPhotos, this,
            &HDPublishViewController::getUserSelectedPhotos);
    SquareRouter::push(this, preview);
}

void HDPublishViewController::clcikSend()
{
    if (m_progress || !isOnTop() || !hasSomethingToSend()) return;
    // Comes before the text is read, since closing the keyboard can still add what was being
    // composed.
    closekeyboard();
    if (Alert::current()) return; // what was still being composed has made the text too long
    if (HDUserDefault::needsLogin()) return SquareRouter::showLogin(this);
    showProgress(true);
    m_sending = new PostSending(m_inputView.text(), userPhotos(), this);
    connect(m_sending, &PostSending::published, this, &HDPublishViewController::published);
    connect(m_sending, &PostSending::failed, this, [this](const QString &reason) {
        showProgress(false);
        toastOfPublishing(reason, this);
    });
    m_sending->start();
}

void HDPublishViewController::published(const HDNoticeMain &post, bool lacksPhotos)
{
    // Copied before close(), which may destroy this screen and its members.
    const Complete complete = m_publishMessageComplete;
    showProgress(false);
    close();
    if (lacksPhotos) toastOfPublishing(u"部分图片上传失败"_s, nullptr);
    if (complete) complete(true, post);
}

void HDPublishViewController::showProgress(bool shown)
{
    // Emptied before the former Hud hides, so m_progress does not point at one that is on its way
    // out. A second call with true replaces the Hud.
    if (Hud *former = std::exchange(m_progress, nullptr)) former->hide();
    if (shown) m_progress = Hud::show({.waiting = true, .canBeLeft = true}, navigationController());
}

// Not once the post itself is on its way: a second try would publish it twice.
void HDPublishViewController::endSending()
{
    // Without a PostSending there is nothing to end, so the Hud of a shot being stored stays.
    if (!m_sending || m_sending->isPosting()) return;
    // Its signals can no longer arrive after this, and the QPointer turns null by itself.
    delete m_sending;
    showProgress(false);
}

void HDPublishViewController::clcikBack()
{
    if (!isOnTop()) return;
    if (m_progress) return endSending();
    closekeyboard();
    const QString text = m_inputView.text();
    // A text equal to the placeholder counts as empty, so the screen then closes without the
    // question.
    if ((text.isEmpty() || text == thoughtsPlaceholder()) && userPhotos().isEmpty()) return close();
    Alert::show(u"提示"_s, u"退出此次编辑?"_s, {u"确认"_s, u"取消"_s}, this, [this](int button) {
        if (button == 0) close();
    });
}

// Never a screen that has come to lie on top of this one.
void HDPublishViewController::close() { isOnTop() ? navigationController()->pop() : leaveCarrier(); }
