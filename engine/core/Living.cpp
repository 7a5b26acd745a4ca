#include "engine/core/Living.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Log.h"

namespace engine {
namespace {

// A slot's generation is odd while somebody lives in it. Slot 0 stays empty, so that a default LifeId is dead.
struct Register {
    std::vector<std::uint32_t> generations{0};
    std::vector<std::uint32_t> free;
};

Register& AllLives() {
    static auto* lives = new Register;  // never destroyed: statics may hold a Ref until the very end
    return *lives;
}

}  // namespace

bool LifeId::Alive() const { return slot != 0 && AllLives().generations[slot] == generation; }

void FailOnMissing(const std::type_info& kind) {
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(kind.name(), nullptr, nullptr, nullptr),
                                                           std::free);
    LogError("A " + std::string(name ? name.get() : kind.name()) + " is needed that was never set, or is gone.");
    std::abort();
}

Living::Living() {
    Register& lives = AllLives();
    if (lives.free.empty()) {
        life_.slot = std::uint32_t(lives.generations.size());
        lives.generations.push_back(0);
    } else {
        life_.slot = lives.free.back();
        lives.free.pop_back();
    }
    life_.generation = ++lives.generations[life_.slot];
}

void Living::EndLife() {
    if (!Alive()) return;
    ++AllLives().generations[life_.slot];
    AllLives().free.push_back(life_.slot);
}

}  // namespace engine
