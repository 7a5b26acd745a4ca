#include "homeserver/speech/RunProgram.h"

#include <gtest/gtest.h>

namespace homeserver {
namespace {

TEST(RunProgramTest, GivesAndTakesBytesAndNoShellReadsThem) {
    std::string bytes = "$(id)\n";
    bytes.resize(1 << 20, '\0');
    EXPECT_EQ(RunProgram({"cat"}, bytes), bytes);
    EXPECT_EQ(RunProgram({"printf", "%s", "$HOME; id"}, ""), "$HOME; id");
    EXPECT_THROW(RunProgram({"false"}, ""), std::runtime_error);
    EXPECT_THROW(RunProgram({"no-such-program"}, ""), std::runtime_error);
}

}  // namespace
}  // namespace homeserver
