#include "foundation/links/MailOpener.h"

#include <gtest/gtest.h>

#include "engine/app/Links.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/tests/TemporaryFolder.h"

namespace foundation {
namespace {

TEST(MailOpener, OpensTheNewestLetterWhereThereAreAny) {
    engine::World world;
    std::string opened;
    engine::Links links([&](const std::string& address) {
        opened = address;
        return true;
    });
    world.Provide(links);
    const auto open = [&opened] {
        MailOpener::OpenMail();
        return std::exchange(opened, "");
    };
    EXPECT_EQ(open(), "mailto:");

    const engine::TemporaryFolder folder;
    world.System<LetterFolder>().path = folder;
    EXPECT_EQ(open(), "mailto:") << "nobody has written yet";
    const auto write = [&](const char* name, const char* text, int hoursAgo) {
        engine::Files().Save(folder / name, text);
        std::filesystem::last_write_time(folder / name,
                                         std::filesystem::file_time_type::clock::now() - std::chrono::hours(hoursAgo));
    };
    write("0002.txt", "http://127.0.0.1:41234/new-password/?key=1\n\nTo: dana@home.org\n", 2);
    EXPECT_EQ(open(), "http://127.0.0.1:41234/new-password/?key=1");
    write("0001.txt", "1234\n\nTo: dana@home.org\n", 1);
    EXPECT_EQ(open(), "file://" + (folder / "0001.txt").string());
}

}  // namespace
}  // namespace foundation
