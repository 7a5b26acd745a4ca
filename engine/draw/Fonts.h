#pragma once

#include <filesystem>
#include <functional>
#include <future>
#include <string>

#include "engine/draw/Sprite.h"

struct _PangoContext;

namespace engine {

/// The letters of all texts. They come from the font files of one folder, so that a text looks the same on every
/// machine. Only a text with a letter that is missing there, such as a name in Chinese, also uses the machine's own
/// fonts. Outlives the texts that use it.
class Fonts final {
public:
    /// Returns at once; the files are read on another thread, and the first text waits for what is missing. That text
    /// throws std::runtime_error when the folder has no fonts.
    /// `pictureNamed` finds the pictures that texts contain, like <sprite="coin">.
    explicit Fonts(std::filesystem::path folder, std::function<Sprite(const std::string&)> pictureNamed = {});
    ~Fonts();
    Fonts(const Fonts&) = delete;
    Fonts& operator=(const Fonts&) = delete;

    /// Where a text, which is UTF-8, is laid out.
    _PangoContext* Context(const std::string& text, bool rightToLeft);
    Sprite PictureNamed(const std::string& name) const { return pictureNamed_ ? pictureNamed_(name) : Sprite(); }

private:
    struct Contexts {
        _PangoContext *leftToRight = nullptr, *rightToLeft = nullptr;
    };
    static Contexts Load(const std::filesystem::path& folder, bool withMachine);

    std::function<Sprite(const std::string&)> pictureNamed_;
    std::shared_future<Contexts> contexts_, withMachine_;  // the second ones are loaded when they are first needed
};

}  // namespace engine
