#include "homeserver/speech/Phones.h"

#include <gtest/gtest.h>

namespace homeserver {
namespace {

TEST(PhonesTest, SplitsWordsIntoSyllablesWithOneStress) {
    const struct {
        const char *letters, *phones;
    } cases[]{
        {"shalom", "(((sh aa) 0)((l ow m) 1))"},
        {"gEzer", "(((g eh) 1)((z eh r) 0))"},
        {"ets", "(((eh t s) 1))"},
        {"shaa", "(((sh aa) 0)((aa) 1))"},
        {"mitsd", "(((m iy t s d) 1))"},
        {"chEvre", "(((hh eh v) 1)((r eh) 0))"},
    };
    for (const auto& [letters, phones] : cases) EXPECT_EQ(ToPhones(letters), phones) << letters;
}

}  // namespace
}  // namespace homeserver
