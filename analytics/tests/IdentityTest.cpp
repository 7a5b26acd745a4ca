#include "analytics/identity/Identity.h"

#include "foundation/tests/TestApp.h"

namespace analytics {
namespace {

TEST(Identity, ATextHasOneGuidAndNoTextHasAnyOne) {
    EXPECT_EQ(Identity::GenerateString("abc"), "98500190-d23c-b04f-d696-3f7d28e17f72");
    EXPECT_NE(Identity::GenerateString(""), Identity::GenerateString(""));
    EXPECT_EQ(Identity::GenerateString("").size(), 36);
}

TEST(Identity, ADeviceIsTheSameUntilSomebodyLogsOut) {
    foundation::TestApp app;
    const std::string first = Identity::Anonymous();
    EXPECT_EQ(Identity::Anonymous(), first);
    const std::string second = Identity::NewAnonymous();
    EXPECT_NE(second, first);
    EXPECT_EQ(Identity::Anonymous(), second);
}

}  // namespace
}  // namespace analytics
