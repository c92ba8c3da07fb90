#pragma once

#include "HFImageWatermark.h"
#include "UploadPopUp.h"

#include <QHash>
#include <core/uploads/ZenvorUploadCenterApi.h>
#include <functional>
#include <memory>

// What a screen derives from to hear of the pictures that it has asked for.
class HFPhotoUpLoadWithWatermarkDelegate
{
public:
    virtual void photosUpLoadWillBegin() {}
    // The name has no ending.
    virtual void photoUpLoadFinishWithUrl(const QString & /*url*/, const QString & /*name*/, const QSize &) {}
    // Every picture of a batch has arrived or failed.
    virtual void photosUpLoadAllFinished() {}

protected:
    ~HFPhotoUpLoadWithWatermarkDelegate() = default;
};

// Takes pictures from the album or the camera, marks them, stores them and uploads them behind one pop-up.
// Each picture is told, once, to the screen that asked for it; the uploads go on when that is gone.
// What was stored of a picture is deleted when its upload has ended, either way.
class HFPhotoUpLoadWithWatermark : public QObject, public ZenvorUploadCenterProtocol
{
    Q_OBJECT
public:
    enum Source { FromCamera = 1, FromAlbum = 2 };

    // The one instance. The first call of a run deletes the pictures that an earlier run has left: the
    // screens that wanted them are gone.
    static HFPhotoUpLoadWithWatermark *sharePhotoAddWatermark();
    // The screen pushes the album, is locked under the pop-up, and is the delegate. Any other number than a
    // source's does nothing.
    static void photoUpLoadWithCurentViewController(ViewController *screen, const Watermark &mark, int num);
    // Only the title's colour counts: the album has the theme's colour and takes nine.
    static void setNavColor(const QColor &color, const QColor &titleColor, int maxSelectPhotosCount);

    // Kilobytes of the pictures since the last choice from the album, and the part of them that has arrived.
    double numCount() const { return m_numCount; }
    double progress() const;
    // Closes the pop-up. The uploads go on, and the next picture that is queued brings it back.
    void closeProgressAction();

    void zenvorUploadTaskGuid(const QString &guid, const SharedUploadTask &task) override;

private:
    // The pictures of one choice, or the one of the camera.
    struct Batch
    {
        HFPhotoUpLoadWithWatermarkDelegate *delegate() const;

        QPointer<ViewController> screen;
        Watermark mark;
        qsizetype open = 0;
        bool hasFailed = false;
    };
    using Reader = std::function<QImage()>; // runs off the main thread
    struct Picture
    {
        std::shared_ptr<Batch> batch;
        Reader read = {};
        QSize size = {};
    };

    HFPhotoUpLoadWithWatermark();
    static void discardLeftPictures();
    void getPhotoFromPhotoLibrary(const Batch &batch);
    void getPhotoFromCamera(const Batch &batch);
    void upLoadPhotos(const Batch &batch, const QStringList &paths);
    void begin(const Batch &batch, const QList<Reader> &readers);
    void storeNext();
    void uploadImage(const Picture &picture, const QString &guid, qint64 bytes);
    void showProgress(ViewController *screen);
    void start(const QString &guid);
    void resumeStopped();
    void end(const Picture &picture, bool failed);

    QColor m_navColor, m_navTitleColor;
    int m_maxSelectPhotosCount = 9;
    QPointer<ViewController> m_photographing;
    QList<Picture> m_unstored;           // in their order; the first is being stored
    QHash<QString, Picture> m_uploading; // by their guids
    double m_numCount = 0;
    QHash<QString, qint64> m_progresDic; // whole kilobytes that have arrived
    QPointer<UploadPopUp> m_progressView;
};
