#include "accounts/flow/FlowMap.h"

#include "engine/data/Json.h"

namespace accounts {

std::string FlowMapNode::GetPageGUID() const {
    return nodeType == "Requirement" ? "none" : GUID.substr(0, GUID.find('_'));
}

engine::OrderedMap<std::string, std::string> FlowMapNode::ForwardOptions() const {
    engine::OrderedMap<std::string, std::string> options;
    const auto exits = engine::ParseJson(forwardOptionsJSON);
    if (!exits || !exits->is_object()) return options;
    for (const auto& [exit, target] : exits->items())
        if (target.is_string() && target != "" && target != "no_connection") options[exit] = target;
    return options;
}

FlowPathNode::Type FlowPathNode::GetTypeFromTemplate(const FlowMapNode& node) {
    if (node.nodeType == "Requirement") return Type::Requirement;
    switch (node.nodeSubType) {
        case 1:
            return Type::Start;
        case 2:
            return Type::Page;
        case 3:
            return Type::End;
        default:
            return Type::NONE;
    }
}

FlowPath::FlowPath(const FlowMapTemplate& map, const FlowPageBank& bank) {
    for (const FlowMapNode& node : map.AllNodes) {
        const auto page = bank.find(node.GetPageGUID());
        pathNodesByGUID_[node.GUID] = {.runtimeGUID = node.GUID,
                                       .type = FlowPathNode::GetTypeFromTemplate(node),
                                       .Page = page == bank.end() ? nullptr : page->second};
    }
    for (const FlowMapNode& node : map.AllNodes)
        for (const auto& [exit, target] : node.ForwardOptions())
            if (const auto found = pathNodesByGUID_.find(target); found != pathNodesByGUID_.end())
                pathNodesByGUID_[node.GUID].forwardOptions[exit] = &found->second;
    current_ = &pathNodesByGUID_.at(map.Start);
}

void FlowPath::MoveForward(const std::string& exit) {
    const auto next = current_->forwardOptions.find(exit);
    if (next == current_->forwardOptions.end()) return;
    previousPath_.push_back(current_);
    current_ = next->second;
    OnMoveForward.Raise(*current_);
}

void FlowPath::MoveBack() {
    if (previousPath_.empty()) return;
    current_ = previousPath_.back();
    previousPath_.pop_back();
    OnMoveBack.Raise(*current_);
}

}  // namespace accounts
