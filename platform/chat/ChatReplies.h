#pragma once

#include <QJsonObject>
#include <QString>

namespace platform {

// The chat host answers under "Content".
inline QJsonObject chatContent(const QJsonValue &content)
{
    return {{"IsSuccess", true}, {"Message", ""}, {"Content", content}};
}

// Phones tell a missing name or picture by null.
inline QJsonValue textOrNull(const QString &text) { return text.isEmpty() ? QJsonValue() : QJsonValue(text); }

} // namespace platform
