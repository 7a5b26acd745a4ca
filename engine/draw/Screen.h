#pragma once

#include <memory>
#include <string>

#include "engine/draw/Image.h"

struct SDL_Window;

namespace engine {

class HeadlessContext;
class WindowContext;
struct Color;

struct ScreenOptions {
    int width = 1080, height = 1920;  // pixels
    bool headless = false;
    std::string title;
    bool resizable = true;
};

/// Where a frame is drawn: a picture of its own, which a window then shows. Owns the connection to the graphics driver,
/// so it is made before and destroyed after everything else that draws. There is one at a time.
class Screen final {
public:
    /// Throws std::runtime_error with one clear sentence when there is no display or no driver.
    explicit Screen(const ScreenOptions& options);
    ~Screen();
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;

    /// Begins a frame: everything has this colour, and what is drawn from now on goes here.
    void Clear(const Color& background);
    void Present();
    void Resize(int width, int height);
    /// The person has changed the size of the window: a new shape is taken over.
    void FollowWindow();

    Image Read() const;
    int Width() const { return width_; }
    int Height() const { return height_; }
    /// For reading events and text input. Null when headless.
    SDL_Window* Window() const;

private:
    void MakeBuffers();

    std::unique_ptr<HeadlessContext> headless_;
    std::unique_ptr<WindowContext> window_;
    int width_, height_;
    unsigned framebuffer_ = 0, colors_ = 0, depths_ = 0;
};

}  // namespace engine
