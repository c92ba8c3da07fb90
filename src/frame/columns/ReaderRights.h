#pragma once

#include <core/service/BSAPIResponse.h>
#include <functional>
#include <optional>

class QObject;

// Who asks for the columns: some are there only for certain groups of readers.
namespace ReaderRights {

struct Rights
{
    QString accountType; // null: anybody, "1" a reader with an account, "2" the one to whom the app belongs
    QString groupIds;    // with commas; null when there are none
    std::optional<BSAPIResponse> trouble = {}; // the answer without which this is not all
};

// Asks the platform as far as it has to.
void ask(QObject *context, std::function<void(const Rights &)> answer);

} // namespace ReaderRights
