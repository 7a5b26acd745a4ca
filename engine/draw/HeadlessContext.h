#pragma once

namespace engine {

/// OpenGL ES 3 without a window, display server or graphics card.
class HeadlessContext final {
public:
    /// Throws std::runtime_error when no driver can do it.
    HeadlessContext();
    ~HeadlessContext();
    HeadlessContext(const HeadlessContext&) = delete;
    HeadlessContext& operator=(const HeadlessContext&) = delete;

private:
    void* display_ = nullptr;
    void* context_ = nullptr;
};

}  // namespace engine
