#pragma once

#include <exception>
#include <stop_token>

namespace kivo {

/// Logs why a turn has failed. False when nobody needs to hear of it: it was stopped, or broke off because of that.
bool IsWorthTelling(const std::exception_ptr& failure, const std::stop_token& stop);

}  // namespace kivo
