#pragma once

#include <core/widgets/Toasts.h>
#include <kit/dialogs/Hud.h>

// A waiting sign over the window that goes with its owner at the latest, and takes no toast with it.
class WaitingSign
{
public:
    WaitingSign() = default;
    ~WaitingSign() { hide(); }
    Q_DISABLE_COPY_MOVE(WaitingSign)

    void show(const QString &text)
    {
        hide();
        m_hud = Toasts::showHUDText(text);
    }
    void hide()
    {
        if (const QPointer<Hud> hud = std::exchange(m_hud, nullptr)) hud->hide();
    }

private:
    QPointer<Hud> m_hud;
};
