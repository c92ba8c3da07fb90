/*
 * Leads from album or camera to the square cut and hands the result to the caller. The album runs
 * as a navigation stack laid over the window, with the cut pushed onto the picker; a camera shot
 * gets a cut screen of its own. Both share the same closing function and answer. Without a usable
 * camera the album takes over.
 */
#include "SquarePhoto.h"

#include "AlbumPicker.h"
#include "SquareCutScreen.h"

#include <core/pictures/camera/CameraScreen.h>
#include <kit/look/Photos.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>

namespace {

constexpr QSize largestToCut{2048, 2048};

// Lays the screen over the window, and gives the way to take it off again.
std::function<void()> layWhileAsked(ViewController *screen, QObject *context, ScreenList::Slide slide)
{
    // It may run more than once, by an answer and by the context's end, so it looks whether the
    // screen still lies there.
    const auto close = [screen] {
        PhoneWindow *window = PhoneWindow::key();
        if (window && window->overlays().contains(screen))
            window->remove(screen, ScreenList::Slide::FromRight);
    };
    PhoneWindow::key()->lay(screen, slide);
    // The screen is the receiver, so the connection ends with it.
    QObject::connect(context, &QObject::destroyed, screen, close, Qt::QueuedConnection);
    return close;
}

void answerWithCut(SquareCutScreen *screen, const std::function<void()> &close, QObject *context,
                   const SquarePhoto::Done &done)
{
    // Bound to the context: once that is gone, no answer is given.
    QObject::connect(screen, &SquareCutScreen::cut, context, [close, done](const QImage &square) {
        close();
        done(square);
    });
}

void cutShot(const QImage &shot, QObject *context, const SquarePhoto::Done &done)
{
    auto *screen = new SquareCutScreen([shot] {
        // A 4000 x 3000 shot shrinks to 2048 x 1536; one within both limits passes unscaled.
        const bool fits = shot.size().boundedTo(largestToCut) == shot.size();
        return fits ? shot : shot.scaled(largestToCut, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    });
    const auto close = layWhileAsked(screen, context, ScreenList::Slide::None);
    QObject::connect(screen, &SquareCutScreen::cancelled, screen, close);
    answerWithCut(screen, close, context, done);
}

} // namespace

void SquarePhoto::fromAlbum(QObject *context, const Done &done)
{
    auto *picker = new AlbumPicker({.tap = AlbumStyle::Tap::Confirms});
    auto *navigation = new NavigationController(picker);
    // The navigation is what lies over the window, so closing it takes picker and cut away
    // together.
    const auto close = layWhileAsked(navigation, context, ScreenList::Slide::FromRight);
    QObject::connect(picker, &AlbumPicker::cancelled, navigation, close);
    QObject::connect(picker, &AlbumPicker::confirmed, context, [=](const QStringList &paths) {
        auto *screen =
            new SquareCutScreen([path = paths.value(0)] { return Photos::read(path, largestToCut); });
        // Giving up the cut only returns to the grid, where the picker, on appearing anew, can
        // confirm another photo.
        QObject::connect(screen, &SquareCutScreen::cancelled, navigation,
                         [navigation] { navigation->pop(); });
        answerWithCut(screen, close, context, done);
        navigation->push(screen);
    });
}

void SquarePhoto::fromCamera(QObject *context, const Done &done)
{
    CameraScreen::takePhoto(context, [context, done](const CameraShot &shot) {
        switch (shot.outcome) {
        case CameraShot::Outcome::Taken:
            return cutShot(shot.picture, context, done);
        case CameraShot::Outcome::Unavailable:
            return fromAlbum(context, done);
        // The caller hears nothing here; the reader gets the alert instead.
        case CameraShot::Outcome::Denied:
        case CameraShot::Outcome::Restricted:
            return CameraScreen::tellDenial();
        case CameraShot::Outcome::Cancelled:
            return;
        }
    });
}
