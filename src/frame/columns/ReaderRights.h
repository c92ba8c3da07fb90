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
    std::optional<BSAPIResponse> trouble = {}; // something could not be learned
};

// Asks the platform as far as it has to. What cannot be learned is left out.
void ask(QObject *context, std::function<void(const Rights &)> answer);

} // namespace ReaderRights
