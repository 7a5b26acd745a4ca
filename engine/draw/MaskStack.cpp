#include "engine/draw/MaskStack.h"

#include <GLES3/gl3.h>

#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr std::size_t deepest = 8;

}  // namespace

void MaskStack::Begin() {
    if (masks_.size() == deepest) LogWarning("More than eight masks are nested: the innermost ones limit nothing.");
    masks_.emplace_back();
}

void MaskStack::Use(bool inside) { masks_.back().state = inside ? State::Inside : State::Outside; }

void MaskStack::End() {
    const Mask mask = masks_.back();
    masks_.pop_back();
    if (masks_.size() < deepest) Wipe(mask, 1u << masks_.size());
}

void MaskStack::Cover(const Rect& bounds) {
    Mask& mask = masks_.back();
    if (mask.right <= mask.left) mask = {mask.state, bounds.x, bounds.y, bounds.Right(), bounds.Top()};
    mask.left = std::min(mask.left, bounds.x);
    mask.bottom = std::min(mask.bottom, bounds.y);
    mask.right = std::max(mask.right, bounds.Right());
    mask.top = std::max(mask.top, bounds.Top());
}

void MaskStack::Wipe(const Mask& mask, unsigned bit) const {
    const int x = int(mask.left), y = int(mask.bottom);
    glEnable(GL_SCISSOR_TEST);
    glScissor(x, y, int(mask.right) + 1 - x, int(mask.top) + 1 - y);
    glStencilMask(bit);
    glClear(GL_STENCIL_BUFFER_BIT);
    glStencilMask(0xff);
    glDisable(GL_SCISSOR_TEST);
}

void MaskStack::Bind() const {
    const bool shape = DrawsShape();
    glColorMask(!shape, !shape, !shape, !shape);
    if (masks_.empty()) return glDisable(GL_STENCIL_TEST);
    glEnable(GL_STENCIL_TEST);
    if (shape) {
        glStencilMask(masks_.size() <= deepest ? 1u << (masks_.size() - 1) : 0);
        glStencilFunc(GL_ALWAYS, 0xff, 0xff);
        return glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    }
    unsigned wanted = 0;
    for (std::size_t i = 0; i < std::min(masks_.size(), deepest); ++i) {
        if (masks_[i].state == State::Inside) wanted |= 1u << i;
    }
    glStencilFunc(GL_EQUAL, GLint(wanted), 0xff);  // the bits of masks that are not in use are 0
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
}

}  // namespace engine
