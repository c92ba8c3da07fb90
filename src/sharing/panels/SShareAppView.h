#pragma once

#include "HFHyperlinksButton.h"
#include "TargetSheet.h"

// The panel of a PopShareBox: it slides up from the bottom of a screen, and can have a link above its
// targets.
class SShareAppView : public TargetSheet
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(HFHyperlinksButton *topHyperlink READ topHyperlink CONSTANT)
    Q_PROPERTY(bool up READ isUp NOTIFY upChanged)
public:
    // Its cancel button slides it down.
    SShareAppView(SharingDoors::Chosen chosen, QObject *keeper);

    HFHyperlinksButton *topHyperlink() const { return m_topHyperlink; }
    bool isUp() const { return m_isUp; }

    // Above all else that the screen carries.
    void slideUp(ViewController *screen);
    void slideDown();
    Q_INVOKABLE void slideEnded() { setHidden(!m_isUp); }

Q_SIGNALS:
    void upChanged();

private:
    HFHyperlinksButton *m_topHyperlink = new HFHyperlinksButton(this);
    bool m_isUp = false;
};
