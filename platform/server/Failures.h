#pragma once

#include "platform/server/Reply.h"
#include "platform/server/Request.h"

#include <functional>
#include <memory>

namespace platform {

// The answer that a failure makes of a call; the true answer is asked for only where it shows or is lost.
std::shared_ptr<Reply> failed(const Failure &failure, const std::function<Reply()> &trueAnswer);
// What an unknown or expired session is told.
Reply expired();

} // namespace platform
