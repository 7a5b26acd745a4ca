#pragma once

#include <memory>
#include <string>
#include <vector>

#include "backend/content/InstructionInfo.h"
#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace backend {
struct ChildProfile;
}

namespace shell {

/// The pages that a child reads before the games of a lesson. Whoever opens it closes it, by destroying its object.
class LessonExplanationPanel final : public engine::Component {
public:
    using Pages = std::vector<std::string>;  // numbers of pages, from 0, whose small games were passed here

    engine::Signal<> OnPlay;
    engine::Signal<const std::string&, int> OnMicroGamePass;  // the page, the experience
    engine::Signal<const Pages&> OnExplanationRead;           // for the first time to its end
    engine::Signal<const Pages&> OnReturnToMain;              // behind the subject's cover, which then goes
};

struct Explanation {
    std::string subject;                          // such as "Math"
    std::string title;                            // a key of the language tables
    int lessonIndex = 0;                          // in its course
    std::vector<backend::InstructionInfo> pages;  // as LoadingContent gives them; the last one leads to the games
    std::shared_ptr<backend::ChildProfile> child;
};
/// Fills a landscape page, in front of all that is there. It has no ground of its own: the place of the subject stays
/// behind it, and everything else there should be hidden meanwhile.
LessonExplanationPanel& ExplanationPanel(engine::Object& page, const Explanation& explanation);

}  // namespace shell
