#include "engine/app/Links.h"

#include <gtest/gtest.h>

#include "engine/core/tests/LogLines.h"

namespace engine {
namespace {

TEST(Links, OpenWebPagesMailAndTheStoreAndNothingElse) {
    std::string opened;
    const Links links([&](const std::string& address) {
        opened += address + " ";
        return true;
    });
    LogLines log;
    for (const char* address :
         {"https://quillmont.example/rules", "HTTP://quillmont.example", "mailto:", "market://details?id=quillmont",
          "file:///etc/passwd", "javascript:alert(1)", "/bin/sh", "tel:112", ""})
        links.Open(address);
    EXPECT_EQ(opened,
              "https://quillmont.example/rules HTTP://quillmont.example mailto: market://details?id=quillmont ");
}

}  // namespace
}  // namespace engine
