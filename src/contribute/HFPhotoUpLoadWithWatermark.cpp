/*
 * Turns chosen photos or a camera shot into marked JPEG files in the caches folder and uploads
 * them. begin() queues a batch, storeNext() writes its pictures one after another in the
 * background, uploadImage() hands a written file to the upload centre, and zenvorUploadTaskGuid()
 * hears how it goes. Whatever happens to a picture, it leaves through end(), which counts its
 * batch down. A guid links the file, the upload task and the entries in the maps.
 */
#include "HFPhotoUpLoadWithWatermark.h"

#include "HFMutableSelectPhotoViewController.h"

#include <QDir>
#include <QUuid>
#include <core/pictures/camera/CameraScreen.h>
#include <core/state/UserControl.h>
#include <core/uploads/ZenvorUploadPool.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/Background.h>
#include <kit/device/AppState.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/dialogs/Alert.h>
#include <kit/look/Photos.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Files.h>
#include <numeric>

namespace {

struct StoredPicture
{
    QSize size = {};  // empty: it could not be read
    qint64 bytes = 0; // none: it could not be written
};

// The two fields tell three outcomes apart: neither is set when there was no picture, the size
// alone when encoding or writing failed, both when the file is in place.
StoredPicture storeMarked(const QImage &picture, const Watermark &mark, const QString &path)
{
    constexpr double quality = 0.5;
    if (picture.isNull()) return {};
    const QByteArray jpeg = Photos::jpeg(HFImageWatermark::imageAddWatermarkText(picture, mark), quality);
    return {picture.size(), !jpeg.isEmpty() && Files::replace(path, jpeg) ? jpeg.size() : 0};
}

QString fileNameOf(const QString &guid) { return guid + u".jpg"_s; }

QString storedPathOf(const QString &guid) { return Files::caches() + u'/' + fileNameOf(guid); }

// The caches folder and the upload pool may hold the files of others, so a name must be a guid
// with exactly the ending that fileNameOf() gives.
bool isStoredPicture(const QString &fileName)
{
    const QString guid = fileName.section(u'.', 0, 0);
    return !QUuid::fromString(guid).isNull() && fileName == fileNameOf(guid);
}

void tellOfCamera(const QString &message) { Alert::show(u"提示"_s, message, {u"确定"_s}); }

} // namespace

HFPhotoUpLoadWithWatermarkDelegate *HFPhotoUpLoadWithWatermark::Batch::delegate() const
{
    return dynamic_cast<HFPhotoUpLoadWithWatermarkDelegate *>(screen.data());
}

HFPhotoUpLoadWithWatermark::HFPhotoUpLoadWithWatermark() : QObject(QCoreApplication::instance())
{
    // Comes before this run stores anything: the names do not tell one run's pictures from
    // another's.
    discardLeftPictures();
    AppState::whenBecameActive(this, [this] { resumeStopped(); });
}

void HFPhotoUpLoadWithWatermark::discardLeftPictures()
{
    for (const QString &file : QDir(Files::caches()).entryList(QDir::Files))
        if (isStoredPicture(file)) QFile::remove(Files::caches() + u'/' + file);
    for (const SharedUploadTask &task : ZenvorUploadCenterApi::GetCurrentUploadTask())
        if (isStoredPicture(task->name)) ZenvorUploadPool::delTask(task);
}

HFPhotoUpLoadWithWatermark *HFPhotoUpLoadWithWatermark::sharePhotoAddWatermark()
{
    static QPointer<HFPhotoUpLoadWithWatermark> uploader;
    if (!uploader) uploader = new HFPhotoUpLoadWithWatermark;
    return uploader;
}

void HFPhotoUpLoadWithWatermark::photoUpLoadWithCurentViewController(ViewController *screen,
                                                                     const Watermark &mark, int num)
{
    if (num == FromAlbum) sharePhotoAddWatermark()->getPhotoFromPhotoLibrary({screen, mark});
    if (num == FromCamera) sharePhotoAddWatermark()->getPhotoFromCamera({screen, mark});
    UploadPopUp::prepare(screen);
}

void HFPhotoUpLoadWithWatermark::setNavColor(const QColor &color, const QColor &titleColor,
                                             int maxSelectPhotosCount)
{
    HFPhotoUpLoadWithWatermark *uploader = sharePhotoAddWatermark();
    uploader->m_navColor = color;
    uploader->m_navTitleColor = titleColor;
    uploader->m_maxSelectPhotosCount = maxSelectPhotosCount;
}

void HFPhotoUpLoadWithWatermark::getPhotoFromPhotoLibrary(const Batch &batch)
{
    if (PhotoAlbum::access() == Access::Denied) return AlbumPicker::tellDenial();
    if (!batch.screen->isOnTop()) return;
    m_maxSelectPhotosCount = 9;
    auto *grid = new HFMutableSelectPhotoViewController(m_maxSelectPhotosCount, UserControl::themeColor(),
                                                        m_navTitleColor);
    connect(grid, &AlbumPicker::confirmed, this, [this, grid, batch](const QStringList &paths) {
        // A confirmation that comes when the grid is no longer on top could pop another screen and
        // upload the photos again.
        if (!grid->isOnTop()) return;
        grid->navigationController()->pop();
        upLoadPhotos(batch, paths);
    });
    batch.screen->navigationController()->push(grid);
}

void HFPhotoUpLoadWithWatermark::getPhotoFromCamera(const Batch &batch)
{
    if (std::exchange(m_photographing, batch.screen) == batch.screen) return;
    CameraScreen::takePhoto(batch.screen, [this, batch](const CameraShot &shot) {
        using enum CameraShot::Outcome;
        // Cleared for every outcome, including those that the lines below pass over; otherwise the
        // same screen could not ask for the camera again.
        m_photographing = nullptr;
        if (shot.outcome == Taken) begin(batch, {[picture = shot.picture] { return picture; }});
        if (shot.outcome == Denied) tellOfCamera(uR"(请在设备的"设置-隐私-相机"中允许访问相机。)"_s);
        if (shot.outcome == Unavailable) tellOfCamera(u"当前设备不支持拍摄功能"_s);
    });
}

void HFPhotoUpLoadWithWatermark::upLoadPhotos(const Batch &batch, const QStringList &paths)
{
    // Progress starts afresh with this choice. Uploads already under way go on, but lose their
    // entries here and no longer count.
    m_numCount = 0;
    m_progresDic.clear();
    QList<Reader> readers;
    for (const QString &path : paths)
        readers.append([path, within = Photos::screenSize()] { return Photos::read(path, within); });
    begin(batch, readers);
}

void HFPhotoUpLoadWithWatermark::begin(const Batch &batch, const QList<Reader> &readers)
{
    if (auto *delegate = batch.delegate()) delegate->photosUpLoadWillBegin();
    const auto shared = std::make_shared<Batch>(batch);
    shared->open = readers.size();
    // A picture stays in the list while it is being stored, so a list with entries means that
    // storeNext() will run again by itself. Starting it here as well would store the first one
    // twice.
    const bool wasIdle = m_unstored.isEmpty();
    for (const Reader &read : readers) m_unstored.append({shared, read});
    if (wasIdle) storeNext();
}

// One at a time: so they keep their order, and only one lies decoded in memory.
void HFPhotoUpLoadWithWatermark::storeNext()
{
    if (m_unstored.isEmpty()) return;
    const QString guid = QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper();
    const auto store = [read = m_unstored.first().read, mark = m_unstored.first().batch->mark,
                        path = storedPathOf(guid)] { return storeMarked(read(), mark, path); };
    inBackground(store, this, [this, guid](const StoredPicture &stored) {
        const Picture picture{.batch = m_unstored.takeFirst().batch, .size = stored.size};
        // Comes before end(), whose delegate call may begin a new batch: that would start storing,
        // and a storeNext() after it would take the same picture again.
        storeNext();
        // A picture that could not be read ends without counting as a failure; one that could not
        // be written counts as one.
        if (stored.bytes > 0)
            uploadImage(picture, guid, stored.bytes);
        else
            end(picture, !stored.size.isEmpty());
    });
}

void HFPhotoUpLoadWithWatermark::uploadImage(const Picture &picture, const QString &guid, qint64 bytes)
{
    // Entered before the start, since a report on an unknown guid is dropped.
    m_uploading.insert(guid, picture);
    m_numCount += double(bytes) / 1024;
    m_progresDic.insert(guid, 0);
    if (!m_progressView) showProgress(picture.batch->screen);
    start(guid);
}

// Only to those who wait for it.
void HFPhotoUpLoadWithWatermark::showProgress(ViewController *screen)
{
    m_progressView = screen ? UploadPopUp::show(screen) : nullptr;
    if (!m_progressView) return;
    connect(m_progressView, &UploadPopUp::closeWanted, this,
            &HFPhotoUpLoadWithWatermark::closeProgressAction);
    connect(screen, &QObject::destroyed, m_progressView, &UploadPopUp::closeWanted);
}

void HFPhotoUpLoadWithWatermark::start(const QString &guid)
{
    ZenvorUploadCenterApi::UploadFileWithFilePath(storedPathOf(guid), fileNameOf(guid), guid,
                                                  ZenvorUploadCenterApi::Start, this);
}

// The upload centre stops everything when the app leaves the front.
void HFPhotoUpLoadWithWatermark::resumeStopped()
{
    for (const auto &task : ZenvorUploadCenterApi::GetCurrentUploadTaskWithGuidList(m_uploading.keys()))
        if (task->state == ZenvorUploadTask::Stopped) start(task->guid);
}

double HFPhotoUpLoadWithWatermark::progress() const
{
    // Finished pictures keep their entries: with files of 100 and 300 kilobytes, the first done
    // and 100 of the second arrived, this is 200 / 400 = 0.5. The check avoids dividing by zero
    // before anything is queued.
    return m_numCount > 0 ? std::accumulate(m_progresDic.begin(), m_progresDic.end(), 0.0) / m_numCount : 0;
}

void HFPhotoUpLoadWithWatermark::zenvorUploadTaskGuid(const QString &guid, const SharedUploadTask &task)
{
    if (!m_uploading.contains(guid)) return;
    // Without an entry, the picture was queued before the latest choice from the album.
    if (m_progresDic.contains(guid)) m_progresDic[guid] = task->updatedSize / 1024;
    if (m_progressView) m_progressView->setProgress(progress());
    const bool failed = task->state == ZenvorUploadTask::Failed;
    if (!failed && task->state != ZenvorUploadTask::Finished) return;
    // Taken out before anyone is told, so a further report on this guid ends at the first check.
    const Picture picture = m_uploading.take(guid);
    ZenvorUploadPool::delTask(task); // nobody takes it up again, and the pool would save it for ever
    QFile::remove(task->filePath);
    if (failed) return end(picture, true);
    if (auto *delegate = picture.batch->delegate())
        delegate->photoUpLoadFinishWithUrl(task->downloadUrl, guid, picture.size);
    end(picture, false);
}

void HFPhotoUpLoadWithWatermark::end(const Picture &picture, bool failed)
{
    Batch &batch = *picture.batch;
    batch.hasFailed |= failed;
    // Of three pictures, the first two to end return here; the third speaks for the batch, with
    // one error message however many failed.
    if (--batch.open > 0) return;
    // Another batch may still be storing or uploading behind the same pop-up.
    if (m_unstored.isEmpty() && m_uploading.isEmpty()) closeProgressAction();
    if (batch.hasFailed && batch.screen) Toasts::displayHudError(u"发送失败,请重新发送"_s);
    if (auto *delegate = batch.delegate()) delegate->photosUpLoadAllFinished();
}

void HFPhotoUpLoadWithWatermark::closeProgressAction()
{
    if (UploadPopUp *popUp = std::exchange(m_progressView, nullptr)) popUp->leaveCarrier();
}
