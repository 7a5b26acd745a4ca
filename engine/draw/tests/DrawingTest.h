#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>

#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"

namespace engine {

inline const Color black = {0, 0, 0, 1}, white = {1, 1, 1, 1}, red = {1, 0, 0, 1}, green = {0, 1, 0, 1},
                   blue = {0, 0, 1, 1};

/// Draws on a small black screen, one for all tests of a suite.
class DrawingTest : public testing::Test {
protected:
    static constexpr int cell = 8, cells = 8;

    static void SetUpTestSuite() {
        screen =
            std::make_unique<Screen>(ScreenOptions{.width = cell * cells, .height = cell * cells, .headless = true});
        painter = std::make_unique<Painter>();
    }
    static void TearDownTestSuite() {
        painter.reset();
        screen.reset();
    }

    /// A frame seen from afar: a letter for the middle of each cell of 8 by 8 pixels, in rows from the top. A letter is
    /// the colour's first, "." is black and "?" any other colour.
    static std::string Show(const std::function<void()>& draw) {
        DrawFrame(draw);
        std::string rows;
        for (int y = 0; y < cells; ++y) {
            for (int x = 0; x < cells; ++x) rows += Letter(frame.At(x * cell + cell / 2, y * cell + cell / 2));
            rows += '\n';
        }
        return rows;
    }
    static void DrawFrame(const std::function<void()>& draw) {
        screen->Clear(black);
        painter->Begin(*screen);
        draw();
        painter->End();
        frame = screen->Read();
    }

    /// The picture whose pixels have the colours of these letters, in rows from the top.
    static Sprite Picture(const std::vector<std::string>& rows, int pixelsPerLetter = 4) {
        Image image(int(rows[0].size()) * pixelsPerLetter, int(rows.size()) * pixelsPerLetter);
        for (int y = 0; y < image.height; ++y) {
            for (int x = 0; x < image.width; ++x) {
                const char letter = rows[std::size_t(y / pixelsPerLetter)][std::size_t(x / pixelsPerLetter)];
                const std::uint8_t color[] = {std::uint8_t(letter == 'r' || letter == 'w' ? 255 : 0),
                                              std::uint8_t(letter == 'g' || letter == 'w' ? 255 : 0),
                                              std::uint8_t(letter == 'b' || letter == 'w' ? 255 : 0),
                                              std::uint8_t(letter == ' ' ? 0 : 255)};
                std::copy(std::begin(color), std::end(color), image.At(x, y));
            }
        }
        return std::make_shared<const Texture>(image);
    }

    static char Letter(const std::uint8_t* pixel) {
        const auto isOn = [](int value) { return value > 215; };
        const auto isClear = [&](int value) { return isOn(value) || value < 40; };
        if (!isClear(pixel[0]) || !isClear(pixel[1]) || !isClear(pixel[2])) return '?';
        constexpr char letters[] = {'.', 'r', 'g', '?', 'b', '?', '?', 'w'};
        return letters[isOn(pixel[0]) + 2 * isOn(pixel[1]) + 4 * isOn(pixel[2])];
    }

    static constexpr Rect all = {0, 0, cell* cells, cell* cells};
    static inline std::unique_ptr<Screen> screen;
    static inline std::unique_ptr<Painter> painter;
    static inline Image frame;
};

}  // namespace engine
