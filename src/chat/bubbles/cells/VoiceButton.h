#pragma once

#include <QMetaType>
#include <QString>

// The button of one voice bubble, as a value: two are the same button when they are equal.
struct VoiceButton
{
    bool operator==(const VoiceButton &) const = default;

    QString type = {}; // "1" of a received voice, "2" of an own one
    QString messageType = {};
    QString meesageId = {};
};
