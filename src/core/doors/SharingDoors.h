#pragma once

#include "Doors.h"

#include <core/records/News.h>

// Sharing with other apps.
struct SharingDoors : DoorsOf<SharingDoors>
{
    std::function<void(const QString &weixinKey, const QString &weiboKey)> registerShareKeys;
    std::function<void(const News &, ViewController *over)> share;
};
