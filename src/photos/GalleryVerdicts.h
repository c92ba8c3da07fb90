#pragma once

#include <QtQmlIntegration/qqmlintegration.h>
#include <core/reading/ReaderVerdict.h>
#include <core/records/News.h>

// One of the two thumbs above a photo set, with its count.
struct GalleryThumb
{
    Q_GADGET
    QML_VALUE_TYPE(galleryThumb)
    Q_PROPERTY(QString count MEMBER count)
    Q_PROPERTY(bool selected MEMBER selected)
    Q_PROPERTY(bool enabled MEMBER enabled)
public:
    QString count;
    bool selected = false;
    bool enabled = true;
};

// How many have praised a photo set and how many have stepped on it, and what this reader has done.
class GalleryVerdicts : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to a viewer")
    Q_PROPERTY(GalleryThumb praiseBtn READ praiseBtn NOTIFY changed)
    Q_PROPERTY(GalleryThumb stampBut READ stampBut NOTIFY changed)
public:
    GalleryVerdicts(const News &set, QObject *parent);

    GalleryThumb praiseBtn() const { return thumb(ReaderVerdict::Praised, m_praises); }
    GalleryThumb stampBut() const { return thumb(ReaderVerdict::SteppedOn, m_steps); }

    // Asks for the counts.
    void ex_praiseAction();
    Q_INVOKABLE void praise() { praiseBtnAction(ReaderVerdict::Praised); }
    Q_INVOKABLE void step() { praiseBtnAction(ReaderVerdict::SteppedOn); }

Q_SIGNALS:
    void changed();

private:
    GalleryThumb thumb(ReaderVerdict::State verdict, qint64 count) const;
    void praiseBtnAction(ReaderVerdict::State verdict);
    void setUnderWay(bool underWay);

    QString m_newsId;
    ReaderVerdict m_verdict;
    qint64 m_praises;
    qint64 m_steps = 0;
    bool m_underWay = false;
};
