#pragma once

#include "homeserver/talk/Learned.h"
#include "homeserver/talk/Phrase.h"

namespace homeserver::talk {

/// Notices that something is wrong with a child, also in words that nobody foresaw. `make_empathy` has learned that
/// from sentences of children who were fine, sad or in danger.
class Empathy final {
public:
    /// How much more a sentence sounds like a child who is in danger, or sad, than like one who is fine: 0 when it
    /// tells nothing, below 0 when it's merry. Each is the logarithm of how many times as likely it is.
    struct Signs {
        float danger = 0, sorrow = 0;
    };

    explicit Empathy(const std::filesystem::path& file) : learned_(file) {}

    bool HasLearned() const { return !learned_.IsEmpty(); }

    Signs Feel(const Words& said) const;

    /// The words by their meaning, and each with the one or two before: "won't wake" tells more than "won't" and
    /// "wake".
    static std::vector<std::uint32_t> Parts(const Words& said);

private:
    Learned<Signs> learned_;
};

}  // namespace homeserver::talk
