/*
 * Takes pictures from the camera or the album to the outbox, and opens the viewer for a tapped
 * bubble. Camera and album exclude each other: m_shot stands for an open camera, m_picker for an
 * open album, and neither opens while one of them is set. An album photo passes through
 * didFinishPicking(), then through the preview if one is wanted, and ends in passImage2(); a
 * camera shot goes to the outbox directly.
 */
#include "ChatPictures.h"

#include "CaptureViewController2.h"
#include "SeePhotosViewController.h"

#include <chat/bubbles/table/ConversationTable.h>
#include <chat/input/NobSWEmoticonsKeyboard.h>
#include <core/pictures/album/AlbumPicker.h>
#include <core/pictures/camera/CameraScreen.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/look/Photos.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>

ChatPictures::ChatPictures(Outbox::Partner partner, ConversationTable &table, NobSWEmoticonsKeyboard &bar,
                           ViewController *screen)
    : m_partner(std::move(partner)), m_table(table), m_screen(screen)
{
    connect(&bar, &NobSWEmoticonsKeyboard::selectPhoto, this, &ChatPictures::localPhoto);
    connect(&bar, &NobSWEmoticonsKeyboard::takePhoto, this, &ChatPictures::callCame);
    connect(&table, &ConversationTable::onClickImage, this, &ChatPictures::onClickImage);
}

void ChatPictures::callCame()
{
    if (m_shot || m_picker) return;
    m_shot = std::make_unique<QObject>();
    CameraScreen::takePhoto(m_shot.get(), [this](const CameraShot &shot) {
        // Has to come before the outcomes: openAlbum() refuses to open while m_shot is set, so the
        // way out for a missing camera would do nothing.
        m_shot.reset();
        switch (shot.outcome) {
        case CameraShot::Outcome::Taken:
            return outbox().sendImage(m_partner, [picture = shot.picture] { return picture; });
        case CameraShot::Outcome::Unavailable:
            return openAlbum(false);
        case CameraShot::Outcome::Denied:
        case CameraShot::Outcome::Restricted:
            return CameraScreen::tellDenial();
        case CameraShot::Outcome::Cancelled:
            return;
        }
    });
}

void ChatPictures::openAlbum(bool previews)
{
    if (m_shot || m_picker || !PhoneWindow::key()) return;
    auto *album = new AlbumPicker({.tap = AlbumStyle::Tap::Confirms});
    connect(album, &AlbumPicker::cancelled, this, &ChatPictures::closeAlbum);
    connect(album, &AlbumPicker::confirmed, this,
            [=, this](const QStringList &paths) { didFinishPicking(album, paths.value(0), previews); });
    // The album gets a navigation of its own, laid over the window, so that the preview can be
    // pushed on top of it and both leave together.
    m_picker = new NavigationController(album);
    PhoneWindow::key()->lay(m_picker, ScreenList::Slide::FromRight);
}

void ChatPictures::didFinishPicking(AlbumPicker *album, const QString &path, bool previews)
{
    // A choice can still arrive after the album was closed; it is ignored then.
    if (!m_picker) return;
    // A file without a readable size is no usable picture. The album stays open and asks again.
    if (Photos::sizeOf(path).isEmpty()) {
        album->askAgain();
        return Toasts::displayHudError(u"图片选择失败"_s);
    }
    if (!previews) return passImage2(path);
    auto *preview = new CaptureViewController2(path);
    connect(preview, &CaptureViewController2::passImage2, this, &ChatPictures::passImage2);
    m_picker->push(preview);
}

void ChatPictures::passImage2(const QString &path)
{
    closeAlbum();
    // The outbox gets a function, so the file is read when that is called and not here.
    outbox().sendImage(m_partner, [path] { return Photos::read(path); });
}

void ChatPictures::closeAlbum()
{
    // The member is emptied first, so a second call, as from stop() after a sending, finds nothing
    // to close. The window is asked too, since the picker may no longer lie on it.
    NavigationController *picker = std::exchange(m_picker, nullptr);
    PhoneWindow *window = PhoneWindow::key();
    if (picker && window && window->overlays().contains(picker)) window->remove(picker);
}

void ChatPictures::onClickImage(const QString &messageId)
{
    if (!m_screen->isOnTop()) return;
    m_screen->navigationController()->push(new SeePhotosViewController(m_table.dataArry(), messageId));
}

void ChatPictures::stop()
{
    closeAlbum();
    // Ends the camera, whose callback is bound to this object.
    m_shot.reset();
}
