#include "shell/introduction/Introduction.h"

#include "ui/WhatsInItPopUpScript.h"

namespace shell {

ui::WhatsInItPopUpScript& AddIntroduction(engine::Object& page) {
    return ui::MakePagedPopup(
        page, {.pages = {{"introduction/lessons", "Introduction.Lessons", "Introduction.LessonsText"},
                         {"introduction/games", "Introduction.Games", "Introduction.GamesText"},
                         {"introduction/friend", "Introduction.Friend", "Introduction.FriendText"},
                         {"introduction/rewards", "Introduction.Rewards", "Introduction.RewardsText"}}});
}

}  // namespace shell
