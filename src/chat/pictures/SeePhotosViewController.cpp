/*
 * Shows those pictures of a conversation that are at hand, and saves the one on display. The
 * constructor filters the rows into m_picArray, whose order and indexes are also those of the
 * pager's pages and of m_lastPage. Once the view has loaded, the bytes are written to temporary
 * files in the background, and the pager gets its pages when that is done.
 */
#include "SeePhotosViewController.h"

#include <QFile>
#include <core/widgets/notices/Toasts.h>
#include <kit/Background.h>
#include <kit/dialogs/Alert.h>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>

namespace {

bool hasPictureAtHand(const MessageModel &row)
{
    // Bytes that are there decide alone: if they cannot be read as a picture, the row is left out
    // even when its address is in the image store.
    if (!row.imagePhoto.isEmpty()) return !Photos::sizeOfBytes(row.imagePhoto).isEmpty();
    return !row.chatUrl.isEmpty() && ImageStore::instance().has(row.chatUrl);
}

// These files last as long as the screen, so none waits for the disk.
QList<PagerPicture> pagesOf(const QList<MessageModel> &rows, const QTemporaryDir &folder)
{
    QList<PagerPicture> pages;
    for (const MessageModel &row : rows) {
        QFile file(folder.filePath(QString::number(pages.size())));
        // A page is added before its file is written. If the writing fails it stays blank, but the
        // pages after it keep the indexes of their rows.
        PagerPicture &page = pages.emplace_back();
        if (row.imagePhoto.isEmpty())
            page.address = row.chatUrl;
        else if (file.open(QIODevice::WriteOnly) && file.write(row.imagePhoto) > 0 && file.flush())
            page.path = file.fileName();
    }
    return pages;
}

} // namespace

SeePhotosViewController::SeePhotosViewController(const QList<MessageModel> &rows, const QString &messageId)
    : ZVNaviBootViewController(u"News/Chat/SeePhotosView.qml"_s), m_pager(new PicturePager(this))
{
    for (const MessageModel &row : rows) {
        if (!hasPictureAtHand(row)) continue;
        // The size before the row is added is the index that it will get. With rows A, B and C,
        // where A has no picture and C was tapped, C becomes page 1 and the title reads 2/2.
        if (row.messageGid == messageId) m_lastPage = int(m_picArray.size());
        m_picArray << row;
    }
    m_pager->zoomRules = {.doubleTaps = {2},
                          .afterPinch = ZoomRules::AfterPinch::GlidesBack,
                          .held = {0.5, 2.5},
                          .resting = {1, 2}};
    connect(m_pager, &PicturePager::currentIndexChanged, this, [this] { showPage(m_pager->currentIndex()); });
}

// The view may still be reading the files.
SeePhotosViewController::~SeePhotosViewController() { delete existingItem(); }

void SeePhotosViewController::viewDidLoad()
{
    ZVNaviBootViewController::viewDidLoad();
    creatNavBar();
    showChatPicWithphotos();
}

void SeePhotosViewController::creatNavBar()
{
    changeBar([](ChatBarLook &bar) { bar.titleColor = Qt::white; });
    // Gives the title its numbers at once, while the files are still being written.
    showPage(m_lastPage);
}

void SeePhotosViewController::showChatPicWithphotos()
{
    m_files = std::make_shared<QTemporaryDir>(Files::caches() + u"/ChatPictures"_s);
    // Covers an app that quits while the screen is still open.
    connect(qApp, &QCoreApplication::aboutToQuit, this, [this] { m_files->remove(); });
    // The worker shares the folder, so it outlives a screen that closes early. `first` is a copy,
    // because showPage() overwrites m_lastPage if the pager reports another index while it takes
    // its pictures.
    inBackground([rows = m_picArray, folder = m_files] { return pagesOf(rows, *folder); }, this,
                 [this, first = m_lastPage](const QList<PagerPicture> &pages) {
                     m_pager->setPictures(pages);
                     m_pager->scrollTo(first);
                 });
}

void SeePhotosViewController::showPage(int page)
{
    m_lastPage = page;
    setTitle(u"查看图片(%1/%2)"_s.arg(page + 1).arg(m_picArray.size()));
}

void SeePhotosViewController::downLoadImage()
{
    if (m_pager->saveCurrent())
        Alert::show(u"温馨提示"_s, u"图片已保存到相册"_s, {u"确认"_s});
    else
        Toasts::displayHudError(u"保存至图库失败"_s);
}
