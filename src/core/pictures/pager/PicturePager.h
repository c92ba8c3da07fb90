#pragma once

#include "ZoomRules.h"

#include <QList>
#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>

// A picture to page through, with what stands on its panel.
struct PagerPicture
{
    Q_GADGET
    QML_VALUE_TYPE(pagerPicture)
    Q_PROPERTY(QString address MEMBER address)
    Q_PROPERTY(QString path MEMBER path)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString pageText MEMBER pageText)
    Q_PROPERTY(QString content MEMBER content)
public:
    bool operator==(const PagerPicture &) const = default;

    QString address; // on the network; without it or a path, the placeholder shows
    QString title;
    QString pageText; // "2/3"
    QString content;
    QString path; // a file of the app's own, in place of the address; never what a stranger named
};

// Pictures side by side, one a page: a screen fills it and shows it with PicturePagerView.
class PicturePager : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to a screen")
    Q_PROPERTY(QList<PagerPicture> pictures READ pictures NOTIFY picturesChanged)
    Q_PROPERTY(int currentIndex READ currentIndex NOTIFY currentIndexChanged)
    Q_PROPERTY(PagerPicture noPicture READ noPicture CONSTANT)
    Q_PROPERTY(bool hasLastPage READ hasLastPage NOTIFY picturesChanged)
    Q_PROPERTY(bool fetchesOnDisplay MEMBER fetchesOnDisplay CONSTANT)
    Q_PROPERTY(bool wraps MEMBER wraps CONSTANT)
    Q_PROPERTY(bool captioned MEMBER captioned CONSTANT)
    Q_PROPERTY(QString placeholder MEMBER placeholder CONSTANT)
    Q_PROPERTY(QString loadingText MEMBER loadingText CONSTANT)
    Q_PROPERTY(bool barsHidden READ areBarsHidden NOTIFY barsHiddenChanged)
public:
    enum class Direction { None = 0, Right = 1, Left = 2 }; // right leads to the picture before

    using QObject::QObject;

    // Settled before it is shown.
    bool wraps = false;     // the first picture follows the last one
    bool captioned = false; // with the panel at the foot of each page
    bool enlarges = true;   // a file that is smaller than its page fills it
    // Only the page on display asks the network, behind a turning wheel, and stays empty when that fails. The
    // others show what is stored.
    bool fetchesOnDisplay = false;
    QString placeholder = u"galleryTujidefaut-tu"_s;
    QString loadingText; // with one, a turning wheel stands on the page until its picture does
    ZoomRules zoomRules;

    const QList<PagerPicture> &pictures() const { return m_pictures; }
    // The last page is no picture, but what the screen puts into the view. Not for a pager that wraps.
    void setPictures(const QList<PagerPicture> &pictures, bool withLastPage = false);
    // The picture on display stays; when that one goes, the next takes its place. False when there is none.
    bool removePicture(int index);
    bool hasLastPage() const { return m_hasLastPage; }
    bool isOnLastPage() const { return m_hasLastPage && m_index == m_pictures.size(); }
    int currentIndex() const { return m_index; }
    // Outside the list leads to the nearest page.
    Q_INVOKABLE void scrollTo(int index);
    // The panels go with the screen's own bars.
    bool areBarsHidden() const { return m_barsHidden; }
    void setBarsHidden(bool hidden);

    // Where the finger moved that began the last drag.
    Direction direction() const { return m_direction; }

    // What the view reports. A drag counts also where no further picture follows.
    Q_INVOKABLE void dragBegan(double sideways);
    Q_INVOKABLE void scrollEnded(int index);
    // Posts "ChangePhotoViewIndex".
    Q_INVOKABLE void itemLaidOut();

    // What the view puts on a page that has none.
    PagerPicture noPicture() const { return {}; }
    // How large a picture may be on a page of this size, before any zoom.
    Q_INVOKABLE QSizeF roomFor(const PagerPicture &picture, const QSizeF &page) const;

    // Saves the current picture to the album, byte for byte. False when there is none.
    bool saveCurrent() const;
    // The same, and tells the reader how it went.
    void saveCurrentAndTell() const;

Q_SIGNALS:
    void picturesChanged();
    void currentIndexChanged();
    void barsHiddenChanged();
    // From the view: this file is gone, or no picture.
    void unreadable(const QString &path);
    void willBeginDragging();
    void didEndScrolling();
    void putThekeyboard();
    void hidenBar();

private:
    int nearestPage(int index) const;
    void show(const QList<PagerPicture> &pictures, int index);

    QList<PagerPicture> m_pictures;
    bool m_hasLastPage = false;
    int m_index = 0;
    Direction m_direction = Direction::None;
    bool m_barsHidden = false;
};
