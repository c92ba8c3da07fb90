#pragma once

#include "NobSWEmoticonsData.h"

#include <core/writing/input/EmoticonPad.h>

// The chat's emoticon panel: whole pages of 20 with a delete key, a tip over a held one, and a send button.
class NobSWEmoticonsPad : public EmoticonPad
{
public:
    explicit NobSWEmoticonsPad(QObject *parent = nullptr)
        : EmoticonPad({.tables = {NobSWEmoticonsData::emoticonsData()},
                       .firstKey = {15, 19, 32, 32},
                       .step = {43, 44},
                       .lastPage = PadStyle::LastPage::OnlyFull,
                       .deleteKey = {273, 108, 32, 32},
                       .dotsMiddle = 160,
                       .sendButton = {250, 181, 70, 34},
                       .tips = true},
                      parent)
    {
    }

    void onEmoticonTap(int place) { choose(place); }
    void onEmoticonDelete() { pressDelete(); }
    void onSend() { pressSend(); }
};
