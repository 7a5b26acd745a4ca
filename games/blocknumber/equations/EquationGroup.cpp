#include "games/blocknumber/equations/EquationGroup.h"

#include <algorithm>
#include <cmath>

namespace blocknumber {
namespace {

constexpr int kLongestEquation = 10;

float UseOperator(BlockType type, float first, float second) {
    switch (type) {
        case BlockType::Plus:
            return first + second;
        case BlockType::Subtract:
            return first - second;
        case BlockType::Multiply:
            return first * second;
        default:
            return first / second;
    }
}

bool GoesFirst(BlockType type) { return type == BlockType::Multiply || type == BlockType::Divide; }

}  // namespace

EquationGroup EquationGroup::Read(const LevelGridManager& grid, Cell sign, Cell direction) {
    EquationGroup group;
    group.direction_ = direction;
    group.blocks_ = grid.GetGridObjectsInLine(sign, direction, kLongestEquation);
    std::size_t length = 0;
    for (std::size_t i = 0; i < group.blocks_.size(); ++i) {
        const Block& block = *group.blocks_[i];
        const bool isNumber = block.number && !IsDoor(block.type);
        if (i % 2 == 0 ? !isNumber : !IsOperator(block.type)) break;
        if (isNumber) length = i + 1;
    }
    group.blocks_.resize(length);
    return group;
}

std::optional<float> EquationGroup::GetEquationResult() const {
    if (blocks_.empty()) return {};
    std::vector<Block*> reading = blocks_;
    if (direction_ == kLeft || direction_ == kUp) std::ranges::reverse(reading);
    float sum = 0, term = reading[0]->number->Value();
    BlockType before = BlockType::Plus;  // between the sum and the term
    for (std::size_t i = 1; i < reading.size(); i += 2) {
        const BlockType sign = reading[i]->type;
        const float next = reading[i + 1]->number->Value();
        if (GoesFirst(sign)) {
            term = UseOperator(sign, term, next);
            continue;
        }
        sum = UseOperator(before, sum, term);
        term = next;
        before = sign;
    }
    const float result = UseOperator(before, sum, term);
    return std::isfinite(result) ? std::optional(result) : std::nullopt;
}

}  // namespace blocknumber
