#pragma once

#include <filesystem>
#include <string>

#include "tools/sounds/FontInstruments.h"
#include "tools/sounds/Ingredients.h"
#include "tools/sounds/Recipe.h"
#include "tools/sounds/Sampling.h"

namespace tools {

/// Turns recipes into sound.
class SoundRenderer final {
public:
    explicit SoundRenderer(const std::filesystem::path& font) : font_(font) {}

    /// `file` is where the recipe stands; an unknown instrument throws a ContentError.
    Samples Render(const Recipe& recipe, const std::filesystem::path& file);

private:
    /// The names of all instruments.
    std::string Known() const;
    Samples Play(const Recipe& recipe, const std::filesystem::path& file);

    FontInstruments font_;
    Ingredients ingredients_;
};

}  // namespace tools
