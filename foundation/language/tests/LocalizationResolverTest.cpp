#include "foundation/language/LocalizationResolver.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"

namespace foundation {
namespace {

TEST(LocalizationResolver, IsReadyWhenOneLivesAndHasItsTexts) {
    EXPECT_EQ(LocalizationResolver::GameLanguage, "NOT_SET");
    EXPECT_FALSE(LocalizationResolver::LocalizationReady());
    engine::World world;
    auto& resolver = world.ActiveScene().Add("language").Add<LocalizationResolver>();
    EXPECT_FALSE(LocalizationResolver::LocalizationReady());
    resolver.ResolverReady = true;
    EXPECT_TRUE(LocalizationResolver::LocalizationReady());
    resolver.GetObject().Destroy();
    EXPECT_FALSE(LocalizationResolver::LocalizationReady());
}

}  // namespace
}  // namespace foundation
