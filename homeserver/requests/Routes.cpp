#include "homeserver/requests/Routes.h"

#include "homeserver/requests/Requests.h"

namespace homeserver {
namespace {

using enum Caller;

constexpr Route kRoutes[] = {
    {"GET", "/", Anybody, CheckConnection},

    // The parent's account
    {"POST", "/api/users/api-register_v1/", Anybody, Register},
    {"POST", "/api/users/api-resend-activation/", Anybody, SendCode},
    {"POST", "/api/users/send_reg_to_parent/", Anybody, InviteParent},
    {"POST", "/api/users/api-login/", Anybody, LogIn},
    {"POST", "/api/token/refresh/", Anybody, RefreshTokens},
    {"GET", "/api/users/api-get-parent-profile/", Parent, GetParent},
    {"PUT", "/api/users/api-edit-parent-profile/", Parent, EditParent},
    {"PUT", "/api/users/user-consent/", Parent, SetConsent},
    {"POST", "/api/users/api-delete-user-data/", Anybody, DeleteAccount},
    {"POST", "/api/users/api-password-reset/", Anybody, SendPasswordLink},
    {"GET", "/new-password/", Anybody, ShowPasswordPage},
    {"POST", "/new-password/", Anybody, ChangePassword},

    // The children
    {"GET", "/api/users/api-get-children-profile/", Parent, GetChildren},
    {"GET", "/api/users/api-get-child-profile/", Parent, GetChild},
    {"POST", "/api/users/api-child-signup/", Parent, AddChild},
    {"PUT", "/api/users/api-edit-child-profile/", Parent, EditChild},
    {"POST", "/api/users/api-delete-child-profile/", Parent, DeleteChild},
    {"PUT", "/api/users/update_child_profile/", Parent, SetSelections},
    {"PUT", "/api/users/api-set-child-session/", Parent, SetSession},
    {"GET", "/contact/parent-messages/", Parent, GetMessages},
    {"POST", "/contact/message-read/", Parent, MarkMessageRead},

    // What a child has achieved
    {"POST", "/api/curriculum/complete-lesson-indexes/", Parent, CompleteLesson},
    {"POST", "/api/curriculum/complete-escaperoom-indexes/", Parent, CompleteAdventure},
    {"PUT", "/api/users/update_child_stats/", Parent, UpdateStats},
    {"PUT", "/api/users/update_child_tasks/", Parent, UpdateTasks},
    {"PUT", "/api/users/update_child_rewards/", Parent, UpdateRewards},
    {"PUT", "/api/users/update_child_transaction/", Parent, BuyWithGems},

    // Content, and letters to the makers of the app
    {"GET", "/api/setting_manager/api-get-settings/", Anybody, GetSettings},
    {"GET", "/api/curriculum-tree/cms-to-curriculum/", Parent, GetCurriculum},
    {"GET", "/api/curriculum-tree/list-trees/", Parent, ListTrees},
    {"GET", "/api/curriculum-tree/get-tree/", Parent, GetTree},
    {"POST", "/api/curriculum-tree/submit-tree/", Parent, TakeTree},
    {"GET", "/contact/emojis/", Parent, GetEmojis},
    {"POST", "/feedback/create-child-feedback/", Anybody, TakeFeedback},
    {"POST", "/applog/", Anybody, TakeLog},
    {"POST", "/api/users/user_event/", Anybody, TakeEvent},
    {"POST", "/send-talecraft-data/", Parent, HearOfStory},
};

constexpr Route kFiles = {"GET", "", Anybody, GetFile};

}  // namespace

const Route* FindRoute(const std::string& method, const std::string& path) {
    for (const Route& route : kRoutes)
        if (method == route.method && path == route.path) return &route;
    return method == kFiles.method ? &kFiles : nullptr;
}

}  // namespace homeserver
