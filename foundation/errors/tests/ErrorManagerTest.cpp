#include "foundation/errors/ErrorManager.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "foundation/language/LocalizationResolver.h"

namespace foundation {
namespace {

using enum ErrorType;

class ErrorManagerTest : public testing::Test {
protected:
    ErrorManager& AddManager() {
        ErrorManager& manager = world.ActiveScene().Add("page").Add<ErrorManager>();
        for (const ErrorType type : {ConnectionLost, UpdateRequired})
            manager.ErrorEvents[type].Bind([=, this] { events += std::string(NameOf(type)) + " "; });
        return manager;
    }
    ErrorManager::CloseAction Note(const std::string& name) {
        return [=, this] { events += name + " "; };
    }

    engine::World world;
    std::string events;
};

TEST_F(ErrorManagerTest, ClosingThePromptRunsWhatAllErrorsWaitForOnceAndInTheirOrder) {
    ErrorManager& manager = AddManager();
    EXPECT_TRUE(ErrorManager::CallError(ConnectionLost, Note("a")));
    EXPECT_TRUE(ErrorManager::CallError(ConnectionLost, Note("b")));
    EXPECT_EQ(events, "ConnectionLost ConnectionLost ");
    manager.ExitErrorMsg();
    manager.ExitErrorMsg();
    EXPECT_EQ(events, "ConnectionLost ConnectionLost a b ");
}

TEST_F(ErrorManagerTest, AnActionRunsOnceThoughTwoPagesShowThePrompt) {
    ErrorManager& first = AddManager();
    ErrorManager& second = AddManager();
    ErrorManager::CallError(ConnectionLost, Note("a"));
    second.ExitErrorMsg();
    first.ExitErrorMsg();
    EXPECT_EQ(events, "ConnectionLost ConnectionLost a ");
}

TEST_F(ErrorManagerTest, APageThatGoesClosesItsPrompt) {
    ErrorManager& manager = AddManager();
    ErrorManager::CallError(ConnectionLost, Note("a"));
    manager.GetObject().Destroy();
    world.Frame(0.02);
    EXPECT_EQ(events, "ConnectionLost a ");
}

TEST_F(ErrorManagerTest, SaysWhenThereIsNoPrompt) {
    EXPECT_FALSE(ErrorManager::CallError(ConnectionLost, Note("a")));
    ErrorManager& manager = AddManager();
    manager.OnErrorDetected.Add([&](ErrorType type) { events += std::string(NameOf(type)) + "! "; });
    EXPECT_FALSE(ErrorManager::CallError(UserInvalid, Note("b")));
    manager.ExitErrorMsg();
    EXPECT_EQ(events, "UserInvalid! ");
}

TEST_F(ErrorManagerTest, OnlyALostConnectionIsToldBeforeTheTextsAreThere) {
    AddManager();
    LocalizationResolver& resolver = world.ActiveScene().Add("resolver").Add<LocalizationResolver>();
    ErrorManager::CallError(UpdateRequired);
    ErrorManager::CallError(ConnectionLost);
    world.Frame(0.02);
    EXPECT_EQ(events, "ConnectionLost ");
    resolver.ResolverReady = true;
    world.Frame(0.02);
    EXPECT_EQ(events, "ConnectionLost UpdateRequired ");
}

}  // namespace
}  // namespace foundation
