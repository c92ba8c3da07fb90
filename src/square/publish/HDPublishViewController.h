#pragma once

#include "HDSelectImage.h"

#include <QTemporaryDir>
#include <core/widgets/bar/CustomNav.h>
#include <core/writing/input/GrowingField.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/RecordList.h>
#include <optional>

struct CameraShot;
struct HDNoticeMain;
class PostSending;

// Where the reader writes a post of up to 500 characters with up to nine photos. Only a post that has
// arrived, or the reader's own word, closes it: whatever fails, text and photos stay. It is pushed, and pops
// itself.
class HDPublishViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(GrowingField *inputView READ inputView CONSTANT)
    Q_PROPERTY(QAbstractItemModel *photos READ photos CONSTANT)
    Q_PROPERTY(double photoScrollViewHight READ photoScrollViewHight NOTIFY photosChanged)
    Q_PROPERTY(QRectF addTile READ addTile NOTIFY photosChanged)
public:
    using Complete = std::function<void(bool success, const HDNoticeMain &post)>;

    HDPublishViewController();
    ~HDPublishViewController() override { showProgress(false); }
    // Called after the screen has closed, with the new post's id and time.
    void setPublishMessageComplete(Complete complete) { m_publishMessageComplete = std::move(complete); }

    CustomNav *nav() const { return m_nav; }
    GrowingField *inputView() { return &m_inputView; }
    QAbstractItemModel *photos() { return &m_userPhotos; }
    const ChosenPhotos &userPhotos() const { return m_userPhotos.records(); }
    // Puts these in the place of the chosen photos.
    void getUserSelectedPhotos(const ChosenPhotos &photos);

    // The photo area, and the places in it. The add tile's is empty when no further photo may come.
    double photoScrollViewHight() const;
    Q_INVOKABLE QRectF photoTile(int index) const;
    QRectF addTile() const;

    void clcikSend();
    // While the photos go up, it only ends the attempt.
    void clcikBack();
    // Asks whether the next photo comes from the camera or the album.
    Q_INVOKABLE void pushToShareImage();
    Q_INVOKABLE void clickPhoto(int index);
    Q_INVOKABLE void closekeyboard() { m_inputView.resignFirstResponder(); }
    // Opens the topic picker, whose choice goes behind the text.
    void insertTopic();

Q_SIGNALS:
    void photosChanged();

protected:
    void viewWillDisappear() override { closekeyboard(); }

private:
    bool hasSomethingToSend() const;
    void showSendState();
    void showPlaceholder();
    void tellTooLong();
    void openAlbum();
    void takeShot(const CameraShot &shot);
    void published(const HDNoticeMain &post, bool lacksPhotos);
    void showProgress(bool shown);
    void endSending();
    void close();

    CustomNav *m_nav;
    GrowingField m_inputView;
    RecordList<HDSelectImage> m_userPhotos;
    std::optional<QTemporaryDir> m_shots; // the camera's photos, as they are shown
    QPointer<Hud> m_progress;             // while a shot is stored or the post is sent
    QPointer<PostSending> m_sending;
    Complete m_publishMessageComplete;
};
