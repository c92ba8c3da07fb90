/*
 * Lists the album's files, keeps the ticked paths and answers its owner by signal. Folder changes
 * and dropped photos both pass through setPictures, which filters the list and prunes the ticks;
 * showChoice then rebuilds tiles and counter. The answered flag blocks a second answer until
 * askAgain clears it.
 */
#include "AlbumPicker.h"

#include <QFile>
#include <core/widgets/notices/Toasts.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Files.h>

AlbumPicker::AlbumPicker(const AlbumStyle &style, const QStringList &earlier)
    : ViewController(u"News/Core/AlbumPickerView.qml"_s), m_style(style),
      m_nav(CustomNav::commonCustomNav(u"相册"_s, this, {[this] { goBack(); }},
                                       {.action = [this] { confirm(); }, .hidden = !style.hasTicks()})),
      m_earlier(earlier)
{
    connect(&m_folder, &QFileSystemWatcher::directoryChanged, this, &AlbumPicker::readAlbum);
    showChoice();
}

void AlbumPicker::tellDenial()
{
    Alert::show(u"无法访问相册"_s, u"请在“设置-隐私-照片”选项中允许访问你的照片"_s, {u"确定"_s});
}

void AlbumPicker::viewDidLoad()
{
    if (PhotoAlbum::access() == Access::Denied) tellDenial();
    // Watched before the first reading, so that changes during it are noticed.
    m_folder.addPath(Files::album());
    readAlbum();
}

// One reading at a time, however many files come or go meanwhile.
void AlbumPicker::readAlbum()
{
    // The count also marks a running reading: three changes during one raise it from 1 to 4, and a
    // single further reading covers them all.
    if (++m_unreadChanges > 1) return;
    PhotoAlbum::list(this, [this](const QStringList &paths) {
        if (std::exchange(m_unreadChanges, 0) > 1) readAlbum();
        setPictures(paths);
        if (std::exchange(m_loading, false)) Q_EMIT loadingChanged();
    });
}

void AlbumPicker::setPictures(QStringList paths)
{
    // The argument is a copy, so drop() can pass m_pictures itself and the comparison below still
    // sees the old list.
    paths.removeIf([this](const QString &path) { return m_dropped.contains(path); });
    if (std::exchange(m_pictures, paths) == paths) return;
    const bool lostTicks = m_ticked.removeIf([&](const QString &path) { return !paths.contains(path); }) > 0;
    // Ticks are pruned before this, so the counter is right when the signals go out.
    showChoice();
    Q_EMIT picturesChanged();
    if (lostTicks) Q_EMIT chosenChanged();
}

void AlbumPicker::showChoice()
{
    QList<AlbumTile> tiles;
    for (const QString &path : std::as_const(m_pictures)) tiles.append({path, isTicked(path)});
    m_tiles.replace(tiles);
    m_nav->part(CustomNav::Right)->setText(m_style.counter.arg(chosen().size()).arg(m_style.maximum));
}

void AlbumPicker::tap(const QString &path)
{
    if (m_answered || !m_pictures.contains(path)) return;
    if (m_style.tap == AlbumStyle::Tap::Ticks) return toggle(path);
    m_answered = true;
    if (m_style.tap == AlbumStyle::Tap::Opens)
        Q_EMIT opened(int(m_pictures.indexOf(path)));
    else
        Q_EMIT confirmed({path});
}

void AlbumPicker::toggle(const QString &path)
{
    // With Opens the flag stays set while the owner shows the photo, and ticking must still work
    // then.
    const bool isSettled = m_answered && m_style.tap == AlbumStyle::Tap::Ticks;
    if (isSettled || !m_pictures.contains(path)) return;
    if (m_ticked.removeOne(path))
        m_earlier.removeAll(path);
    else if (chosen().size() < m_style.maximum)
        m_ticked.append(path);
    else
        return Toasts::displayHudError(m_style.limitToast);
    showChoice();
    Q_EMIT chosenChanged();
}

void AlbumPicker::drop(const QString &path)
{
    m_dropped.insert(path);
    setPictures(m_pictures);
}

void AlbumPicker::confirm()
{
    if (std::exchange(m_answered, true)) return;
    // Runs over a copy, because drop() takes paths out of m_ticked.
    for (const QString &path : QStringList(m_ticked))
        if (!QFile::exists(path)) drop(path);
    Q_EMIT confirmed(chosen());
}

void AlbumPicker::goBack()
{
    NavigationController *navigation = navigationController();
    if (!isOnTop()) return;
    Q_EMIT cancelled();
    // A listener may already have popped the picker; without this check another screen would go.
    if (navigation->top() == this) navigation->pop();
}
