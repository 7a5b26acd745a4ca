#include "backend/progress/Item.h"

namespace backend {

Item::Item(const Data& data) : data_(data), state_(IsAmount() ? State::Hidden : State::Locked) {}

void Item::SetState(State state) {
    state_ = state;
    OnStateChange.Raise(*this);
}

void Item::ClaimItem() {
    if (state_ != State::Unclaimed) return;
    SetState(State::Claimed);
    OnItemClaim.Raise(*this);
}

int Item::GetValue() const { return IsAmount() ? std::stoi(Payload()) : int(state_); }

const char* Item::Name(Type type) {
    static constexpr const char* kNames[] = {"NO_DATA", "trophies", "adventure",  "microgame", "xp",   "title",
                                             "sticker", "cosmetic", "consumable", "robot",     "extra"};
    return kNames[int(type)];
}

}  // namespace backend
