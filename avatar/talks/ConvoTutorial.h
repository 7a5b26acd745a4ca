#pragma once

namespace shell {
class GeneralTutorial;
}

namespace avatar {

struct Convo;

/// The tutorial goes on with the talk's words, as its `tutorialTriggers` say, and ends with it: the first of them
/// begins it. A talk of another type leaves it alone.
void AttachToConvo(shell::GeneralTutorial& tutorial, Convo& convo);

}  // namespace avatar
