#pragma once

#include <core/writing/text/Emoticons.h>

// The chat's table of emoticons.
namespace NobSWEmoticonsData {

inline const EmoticonTable &emoticonsData() { return EmoticonTable::faces(); }

// In the order of the pad.
inline QList<Emoticon> arrayPresent() { return emoticonsData().all(); }

// Their codes.
inline QStringList emoticonsDescriptions()
{
    QStringList codes;
    for (const Emoticon &emoticon : emoticonsData().all()) codes.append(emoticon.code);
    return codes;
}

} // namespace NobSWEmoticonsData
