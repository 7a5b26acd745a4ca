#pragma once

#include <vector>

#include "engine/core/Object.h"

namespace shell {

/// Shows the thing that belongs to a chapter. Only the gallery has one.
class SpacialSubjectObject final : public engine::Component {
public:
    std::vector<engine::Ref<engine::Object>> courseObject;

    /// From 1; 0 hides all. A chapter without a thing of its own shows the first.
    void SetChapterIndex(int chapter) {
        const int count = int(courseObject.size());
        chapterIndex_ = chapter;
        for (int i = 0; i < count; ++i)
            courseObject[std::size_t(i)]->SetActive(i == (chapter > count ? 0 : chapter - 1));
    }
    int ChapterIndex() const { return chapterIndex_; }

private:
    int chapterIndex_ = 0;
};

}  // namespace shell
