#include "shell/screens/AvatarView.h"

#include "ui/Quilly.h"

namespace shell {
namespace {

/// Looks the same for every child.
class QuillyView final : public engine::Component, public AvatarView {
public:
    engine::Ref<ui::Quilly> quilly;

    void Show(const backend::ChildProfile&) override { quilly->Set(ui::Pose::Stand); }
    void Cheer() override {
        quilly->Set(ui::Pose::Cheer);
        quilly->Hop();
    }
};

}  // namespace

AvatarView& AvatarViews::Add(engine::Object& parent, float height) const {
    if (make) return make(parent, height);
    constexpr float kFitting = 0.66f;  // she is as broad as high
    ui::Quilly& quilly = ui::AddQuilly(parent, height * kFitting);
    return quilly.GetObject().Add<QuillyView>([&](QuillyView& view) { view.quilly = quilly; });
}

}  // namespace shell
