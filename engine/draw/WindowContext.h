#pragma once

#include <string>

struct SDL_Window;

namespace engine {

/// A window with OpenGL ES 3.
class WindowContext final {
public:
    /// Throws std::runtime_error when there is no display, or no driver for it.
    WindowContext(const std::string& title, int width, int height, bool resizable);
    ~WindowContext();
    WindowContext(const WindowContext&) = delete;
    WindowContext& operator=(const WindowContext&) = delete;

    void Resize(int width, int height);
    /// In pixels, as the person has made it.
    void Measure(int& width, int& height) const;
    /// Shows the lower left part of the framebuffer, which is as large as given, on the whole window.
    void Show(unsigned framebuffer, int width, int height);

    SDL_Window* Window() const { return window_; }

private:
    void Open(const std::string& title, int width, int height, bool resizable);
    void Close();

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
};

}  // namespace engine
