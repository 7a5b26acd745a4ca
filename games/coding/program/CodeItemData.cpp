#include "games/coding/program/CodeItemData.h"

namespace Tinkerpaw {

const std::vector<CodeItemData>& AllCodeItems() {
    using enum CodeColor;
    // clang-format off
    static const std::vector<CodeItemData> all{
        // name             word               picture                color    widthtext
        {"up",              "up",              "coding/up",           Where,   272, "Coding.Up"},
        {"down",            "down",            "coding/down",         Where,   290, "Coding.Down"},
        {"left",            "left",            "coding/left",         Where,   284, "Coding.Left"},
        {"right",           "right",           "coding/right",        Where,   290, "Coding.Right"},
        {"that way",        "direction",       "coding/compass",      Where,   344, "Coding.ThatWay"},

        {"forward",         "forward.",        "coding/steps",        Does,    350, "Coding.Forward"},
        {"backward",        "backward.",       "coding/steps-back",   Does,    310, "Coding.Backward"},
        {"side left",       "sideleft.",       "coding/side-left",    Does,    430, "Coding.SideLeft"},
        {"side right",      "sideright.",      "coding/side-right",   Does,    384, "Coding.SideRight"},
        {"turn right",      "turn.90",         "coding/turn",         Does,    290, "Coding.Turn"},
        {"angle +",         "angle +=",        "coding/turn",         Does,    340, "Coding.HalfTurn"},
        {"angle -",         "angle -=",        "coding/turn-back",    Does,    340, "Coding.HalfTurnBack"},

        {"indent",          "    ",            "coding/inside",       Repeats, 112, "Coding.Inside"},
        {"times",           "times",           "coding/repeat",       Repeats, 330, "Coding.Times"},
        {"t times",         "times",           "coding/repeat",       Repeats, 330, "Coding.TTimes"},
        {"while",           "while",           "coding/while",        Repeats, 300, "Coding.While"},
        {"for helpers",     "for dumpsters",   "coding/helpers",      Repeats, 380, "Coding.ForHelpers"},
        {"for lasers",      "for lasers",      "coding/laser-right",  Repeats, 380, "Coding.ForLasers"},

        {"turtle",          "dumpsters",       "coding/turtle-right", Does,    300, "Coding.Turtle"},
        {"bin",             "dumpster",        "coding/bin",          Does,    240, "Coding.Bin"},
        {"each",            "each",            "coding/helper",       Does,    290, "Coding.Each"},
        {"laser",           "lasers",          "coding/laser-right",  Does,    320, "Coding.Laser"},
        {"each laser",      "lasers",          "coding/laser-right",  Does,    290, "Coding.Each"},
        {"off",             "setOff",          "coding/laser-off",    Where,   260, "Coding.Off"},
        {"on",              "setOn",           "coding/laser-down",   Where,   282, "Coding.On"},

        {"direction up",    "direction=up",    "coding/compass",      Does,    376, "Coding.DirectionUp"},
        {"direction down",  "direction=down",  "coding/compass",      Does,    376, "Coding.DirectionDown"},
        {"direction left",  "direction=left",  "coding/compass",      Does,    376, "Coding.DirectionLeft"},
        {"direction right", "direction=right", "coding/compass",      Does,    376, "Coding.DirectionRight"},
        {"t =",             "t =",             "coding/box",          Does,    230, "Coding.TBecomes"},
        {"t +",             "t +=",            "coding/box",          Does,    230, "Coding.TPlus"},
        {"t -",             "t -=",            "coding/box",          Does,    230, "Coding.TMinus"},
        {"d =",             "d =",             "coding/box",          Does,    230, "Coding.DBecomes"},
        {"d +",             "d +=",            "coding/box",          Does,    230, "Coding.DPlus"},
        {"d -",             "d -=",            "coding/box",          Does,    230, "Coding.DMinus"},
        {"1",               "1",               "coding/1",            Where,   180, "Coding.One"},
        {"2",               "2",               "coding/2",            Where,   180, "Coding.Two"},
        {"3",               "3",               "coding/3",            Where,   180, "Coding.Three"},
    };
    // clang-format on
    return all;
}

}  // namespace Tinkerpaw
