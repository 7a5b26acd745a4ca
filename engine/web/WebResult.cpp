#include "engine/web/WebResult.h"

#include <glib.h>

#include <memory>

namespace engine {

std::string WebResult::Text() const {
    return std::unique_ptr<char, decltype(&g_free)>(g_utf8_make_valid(body.data(), gssize(body.size())), g_free).get();
}

}  // namespace engine
