#pragma once

#include "PicturePager.h"

#include <kit/screens/ViewController.h>

// Pictures full screen, over everything that the screen below shows: page, zoom, save. A tap hides the bars.
class PictureViewer : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(PicturePager *carousel READ carousel CONSTANT)
    Q_PROPERTY(QString pageLabel READ pageLabel NOTIFY pageLabelChanged)
public:
    // The reader's picture mode decides what may be loaded.
    PictureViewer(const QStringList &addresses, int index);

    PicturePager *carousel() const { return m_carousel; }
    QString pageLabel() const;

    void hiddenBar() { m_carousel->setBarsHidden(!m_carousel->areBarsHidden()); }
    Q_INVOKABLE void downImage() { m_carousel->saveCurrentAndTell(); }
    Q_INVOKABLE void close() { leaveCarrier(); }

Q_SIGNALS:
    void pageLabelChanged();

protected:
    void viewWillAppear() override;
    void viewDidDisappear() override;

private:
    PicturePager *m_carousel = new PicturePager(this);
};
