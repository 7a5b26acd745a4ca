#include "avatar/talks/ConvoTutorial.h"

#include "avatar/talks/Convo.h"
#include "shell/tutorials/GeneralTutorial.h"

namespace avatar {
using shell::GeneralTutorial;

void AttachToConvo(GeneralTutorial& tutorial, Convo& convo) {
    if (convo.convoType != ConvoType::Tutorial) return;
    convo.OnTutorialAdvance.Add(tutorial, &GeneralTutorial::AdvanceTutorial);
    convo.OnTutorialEnd.Add(tutorial, &GeneralTutorial::EndTutorial);
}

}  // namespace avatar
