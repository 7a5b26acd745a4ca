#include "games/escaperoom/story/MathQuest.h"

#include <cmath>
#include <cstdio>

namespace EscapeRoom {
namespace {

bool Compare(float left, MathEquation equation, float right) {
    switch (equation) {
        case MathEquation::None:
            return false;
        case MathEquation::Equal:
            return left == right;
        case MathEquation::BiggerThan:
            return left > right;
        case MathEquation::SmallerThan:
            return left < right;
    }
    return false;
}

}  // namespace

float Operate(float number, MathOperation operation, float by) {
    switch (operation) {
        case MathOperation::None:
            return number;
        case MathOperation::Add:
            return number + by;
        case MathOperation::Subtract:
            return number - by;
        case MathOperation::Divide:
            return number / by;
        case MathOperation::Multiply:
            return number * by;
        case MathOperation::SetTo:
            return by;
    }
    return number;
}

std::string NumberText(float number) {
    char text[32];
    const bool isWhole = std::abs(number - std::trunc(number)) < 0.01f;
    std::snprintf(text, sizeof text, isWhole ? "%.0f" : "%.2f", double(isWhole ? std::trunc(number) : number));
    return text;
}

bool MathQuest::CheckEquation(const std::function<float(int component)>& valueOf) const {
    float result = 0, left = 0;
    MathOperation operation = MathOperation::SetTo;
    MathEquation equation = MathEquation::None;
    bool awaitsNumber = true;
    for (const EquationPart& part : equationParts) {
        if (part.IsSign() == awaitsNumber) return false;
        awaitsNumber = part.IsSign();
        if (!part.IsSign()) {
            result = Operate(result, operation, part.component < 0 ? part.value : valueOf(part.component));
            continue;
        }
        operation = part.operation;
        if (part.equation == MathEquation::None) continue;
        if (equation != MathEquation::None && !Compare(left, equation, result)) return false;  // as in 1 < 2 < 3
        equation = part.equation;
        left = result;
    }
    return !awaitsNumber && Compare(left, equation, result);
}

}  // namespace EscapeRoom
