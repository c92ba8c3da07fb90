#pragma once

#include "LibraryHuds.h"

#include <kit/dialogs/Hud.h>
#include <memory>

// A waiting sign for a chain of calls. Each answer that is waited for holds a copy, and the sign goes with
// the last of them: also when an answer is dropped.
using HeldSign = std::shared_ptr<void>;

inline HeldSign waitingSign(ViewController *screen, const QString &text = u"加载中..."_s, bool dimmed = false)
{
    const QPointer<Hud> hud = LibraryHuds::wait(screen, text, dimmed);
    return {nullptr, [hud](void *) {
                if (hud) hud->hide();
            }};
}
