#include "engine/sound/MemoryFile.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

namespace engine {

std::size_t MemoryFile::Read(void* to, std::size_t count) {
    count = std::min(count, bytes_.size() - place_);
    if (count > 0) std::memcpy(to, bytes_.data() + place_, count);
    place_ += count;
    return count;
}

std::int64_t MemoryFile::Seek(std::int64_t offset, int from) {
    const auto size = std::int64_t(bytes_.size());
    const std::int64_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? Tell() : size;
    if (offset < -start || offset > size - start) return -1;
    place_ = std::size_t(start + offset);
    return Tell();
}

}  // namespace engine
