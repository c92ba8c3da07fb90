#pragma once

#include <QList>
#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>

// A picture to page through, with what stands on its panel.
struct PagerPicture
{
    Q_GADGET
    QML_VALUE_TYPE(pagerPicture)
    Q_PROPERTY(QString address MEMBER address)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString pageText MEMBER pageText)
    Q_PROPERTY(QString content MEMBER content)
public:
    bool operator==(const PagerPicture &) const = default;

    QString address; // empty: the placeholder shows
    QString title;
    QString pageText; // "2/3"
    QString content;
};

// Pictures side by side, one a page: a screen fills it and shows it with PicturePagerView.
class PicturePager : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to a screen")
    Q_PROPERTY(QList<PagerPicture> pictures READ pictures NOTIFY picturesChanged)
    Q_PROPERTY(int currentIndex READ currentIndex NOTIFY currentIndexChanged)
    Q_PROPERTY(bool wraps MEMBER wraps CONSTANT)
    Q_PROPERTY(bool captioned MEMBER captioned CONSTANT)
    Q_PROPERTY(QString placeholder MEMBER placeholder CONSTANT)
    Q_PROPERTY(bool barsHidden READ areBarsHidden NOTIFY barsHiddenChanged)
public:
    enum class Direction { None = 0, Right = 1, Left = 2 }; // right leads to the picture before

    using QObject::QObject;

    // Settled before it is shown.
    bool wraps = false;     // the first picture follows the last one
    bool captioned = false; // with the panel at the foot of each page
    QString placeholder = u"galleryTujidefaut-tu"_s;

    const QList<PagerPicture> &pictures() const { return m_pictures; }
    void setPictures(const QList<PagerPicture> &pictures);
    int currentIndex() const { return m_index; }
    // Outside the list leads to the nearest picture.
    void scrollTo(int index);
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

    // Saves the current picture as it came from the network. False when there is none.
    bool saveCurrent() const;

Q_SIGNALS:
    void picturesChanged();
    void currentIndexChanged();
    void barsHiddenChanged();
    void willBeginDragging();
    void didEndScrolling();
    void putThekeyboard();
    void hidenBar();

private:
    QList<PagerPicture> m_pictures;
    int m_index = 0;
    Direction m_direction = Direction::None;
    bool m_barsHidden = false;
};
