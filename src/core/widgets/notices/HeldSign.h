#pragma once

#include "LibraryHuds.h"

#include <kit/dialogs/Hud.h>
#include <memory>

// A waiting sign for a chain of calls. Each answer that is waited for holds a copy, and the sign goes with
// the last of them: also when an answer is dropped.
using HeldSign = std::shared_ptr<void>;

inline HeldSign waitingSign(ViewController *screen, const QString &text = u"加载中..."_s, bool dimmed = false,
                            bool canBeLeft = false)
{
    const QPointer<Hud> hud = LibraryHuds::wait(screen, text, dimmed, canBeLeft);
    return {nullptr, [hud](void *) {
                if (hud) hud->hide();
            }};
}

// While something is only looked up: whoever does not want to wait for it can leave the screen.
inline HeldSign loadingSign(ViewController *screen, const QString &text = u"请稍候，数据加载中....."_s,
                            bool dimmed = true)
{
    return waitingSign(screen, text, dimmed, true);
}
