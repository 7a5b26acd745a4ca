#include "games/grid3d/level/LevelData.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace grid3d {
namespace {

TEST(LevelDataTest, ACellIsReadFromItsNumberAndWrittenBack) {
    using Obj = GSDT_Obj;
    const struct {
        int code;
        GridStepDataTypeInfo cell;
        int written;
        bool isWalkable;
    } cases[] = {
        {902008100, {GSDT_Step::FlatWithDirStep, {}, {}, Obj::Gate1, {}, GSDT_ObjDir::East}, 902008100, false},
        {100008100, {GSDT_Step::FlatWithDirStep, {}, {}, Obj::Gate1}, 900008100, false},
        {200640000, {GSDT_Step::SmallHole, {}, Obj::WaterCube}, 200640000, true},
        {327000000, {GSDT_Step::BigHole, Obj::Iron}, 327000000, true},
        {100000086, {GSDT_Step::Flat, {}, {}, {}, Obj::GateBt1}, 100000086, true},
        {100004500, {GSDT_Step::Flat, {}, {}, Obj::EndDoorSouth}, 100004500, true},
        {100002900, {GSDT_Step::Flat, {}, {}, Obj::Gold}, 100002900, false},
        {0, {}, 0, true},
    };
    for (const auto& c : cases) {
        const auto cell = GridStepDataTypeInfo::FromStepCode(c.code);
        EXPECT_EQ(cell, c.cell) << c.code;
        EXPECT_EQ(cell.GetStepCode(), c.written) << c.code;
        EXPECT_EQ(cell.IsWalkable(), c.isWalkable) << c.code;
    }
}

TEST(LevelDataTest, TheTextIsAMap) {
    for (const std::string text : {
             "100000000 100000000 100004500\n100008000  100000000 100000000 77\n",
             "100000000 100000000 100004500\r\n\r\n100008000 100000000 100000000\r\n",
             "[Version 1.0.1]\n{\"lvlMatrixData\": \"100000000 100000000 100004500\\n100008000 100000000 100000000\"}",
         }) {
        const LevelData level = ReadLevel(text);
        EXPECT_EQ(level.width, 3);
        EXPECT_EQ(level.height, 2);
        EXPECT_EQ(level.At({0, 1}).AboveBlockObjType, GSDT_Obj::EndDoorSouth);
        EXPECT_EQ(level.At({2, 0}).AboveBlockObjType, GSDT_Obj::Robot);
        EXPECT_FALSE(level.PositionToSelect);
    }
}

TEST(LevelDataTest, ALevelCanSayWhatIsSelected) {
    const std::string start = "[Version1.0.1]\n{\"lvlMatrixData\": \"100000000 100008000\", \"gridPosSelectedY\": 0, ";
    EXPECT_EQ(ReadLevel(start + "\"gridPosSelectedX\": 1}").PositionToSelect, (Cell{1, 0}));
    EXPECT_FALSE(ReadLevel(start + "\"gridPosSelectedX\": 2}").PositionToSelect);
}

TEST(LevelDataTest, WhatIsNoLevelIsRefused) {
    for (const std::string text : {
             "",
             "FAILED",
             "100000000",                       // nobody to play with
             "100008000 100008000",             // two robots
             "100008000 100000000\n100000000",  // a short row
             "100008000 -1",
             "100008000 99999999999",
             "[Version 1.0.2]\n{\"lvlMatrixData\": \"100008000\"}",
             "[Version 1]\n{\"lvlMatrixData\": \"100008000\"}",
             "[Version 1.0.1] {\"lvlMatrixData\": \"100008000\"}",
             "[Version 1.0.1]\n{\"lvlMatrixData\": 100008000}",
             "[Version 1.0.1]\n{}",
         })
        EXPECT_THROW(ReadLevel(text), std::runtime_error) << text;
}

}  // namespace
}  // namespace grid3d
