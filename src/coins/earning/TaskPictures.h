#pragma once

#include "EarnTask.h"

class QObject;

// The tasks' pictures, each fetched once and then kept among the app's documents.
namespace TaskPictures {

// The picture's file; empty until there is one that can be shown.
QString file(const EarnTask &task);
// Answers when the file is there, and not at all when the picture cannot be had.
void fetch(const EarnTask &task, QObject *context, std::function<void()> kept);

} // namespace TaskPictures
