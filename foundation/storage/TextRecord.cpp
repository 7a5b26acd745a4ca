#include "foundation/storage/TextRecord.h"

#include "foundation/storage/ObjectGraph.h"

namespace foundation {
namespace {

constexpr std::int32_t kRecord = 1, kText = 3;
constexpr graph::Library kLibrary{2, "Quillmont, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null"};

}  // namespace

std::string TextRecord::Write(std::string_view text) const {
    graph::Writer writer(kRecord, kLibrary);
    writer.Class(kRecord, className, {{memberName, graph::Type::String}});
    writer.String(kText, text);
    return writer.Finish();
}

std::optional<std::string> TextRecord::Read(std::string_view bytes) const {
    try {
        const graph::Reader reader(bytes);
        const auto text = reader.Root(className).Get<graph::Id>(memberName);
        return text.id == 0 ? "" : reader.Find(text).text;
    } catch (const std::runtime_error&) {
        return std::nullopt;
    }
}

}  // namespace foundation
