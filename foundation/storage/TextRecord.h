#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace foundation {

/// How a file holds one text: as the only member of a record, in the binary format [MS-NRBF].
///
///     constexpr TextRecord kIdentity{"Quillmont.ByteString", "savedString"};
///     kIdentity.Read(kIdentity.Write("abc"));  // "abc"
struct TextRecord final {
    std::string_view className, memberName;

    std::string Write(std::string_view text) const;
    /// None when this isn't a whole file of that format whose root is such a record. A missing text is empty.
    std::optional<std::string> Read(std::string_view bytes) const;
};

}  // namespace foundation
