#include "foundation/storage/Storage.h"

#include <cassert>

namespace foundation {
namespace {

Storage* current = nullptr;

}  // namespace

Storage::Storage(engine::Folders places) : folders(std::move(places)) {
    assert(!current && "only one storage lives at a time");
    current = this;
}

Storage::~Storage() {
    preferences.Flush();
    current = nullptr;
}

Storage& Storage::Current() {
    assert(current);
    return *current;
}

}  // namespace foundation
