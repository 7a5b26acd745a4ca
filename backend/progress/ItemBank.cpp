#include "backend/progress/ItemBank.h"

#include "foundation/log/Logger.h"

namespace backend {

void ItemBank::Initialize(const std::vector<Item::Data>& items, const engine::OrderedMap<std::string, int>& collected) {
    onItemAdded_.clear();
    owned_.clear();
    items_.Clear();
    for (const Item::Data& data : items) {
        auto item = std::make_unique<Item>(data);
        item->OnItemClaim.Add([this](Item& claimed) { OnItemGet.Raise(claimed); });
        items_[data.ID] = std::move(item);
    }
    for (const auto& [id, state] : collected)
        Own(id, state == int(Item::State::Claimed) ? Item::State::Claimed : Item::State::Unclaimed);
}

void ItemBank::AddItem(const std::string& id) {
    if (!Own(id, Item::State::Unclaimed)) return;
    Item& item = *TryGetItem(id);
    foundation::Logger::Log(this, std::string("ITEM GET: ") + Item::Name(item.ItemType()) + " | ID: " + id +
                                      " | PAYLOAD: " + item.Payload());
    OnItemGet.Raise(item);
    onItemAdded_[item.ItemType()].Raise(item);
}

bool ItemBank::Own(const std::string& id, Item::State state) {
    Item* item = TryGetItem(id);
    if (!item || !owned_.insert(id).second) return false;
    if (!item->IsAmount()) item->SetState(state);
    return true;
}

Item* ItemBank::TryGetItem(const std::string& id) const {
    const auto* item = items_.TryGetValue(id);
    return item ? item->get() : nullptr;
}

std::vector<Item*> ItemBank::GetItems(Item::Type type) const {
    std::vector<Item*> items;
    for (const auto& [id, item] : items_)
        if (item->ItemType() == type) items.push_back(item.get());
    return items;
}

engine::OrderedMap<std::string, int> ItemBank::GetCollectedItems() const {
    engine::OrderedMap<std::string, int> collected;
    for (const auto& [id, item] : items_)
        if (IsOwned(id)) collected[id] = int(item->ItemState());
    return collected;
}

}  // namespace backend
