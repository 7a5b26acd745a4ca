#pragma once

#include <string>

#define QUILLMONT_REQUESTS(REQUEST)                           \
    REQUEST(LoginUser)                                        \
    REQUEST(CheckUserInfo)                                    \
    REQUEST(DeleteUserInfo)                                   \
    REQUEST(RegisterUser)                                     \
    REQUEST(GetParentProfile)                                 \
    REQUEST(UpdateParentSettings)                             \
    REQUEST(GetChildrenProfiles)                              \
    REQUEST(GetChildAPI)                                      \
    REQUEST(AddChildProfile)                                  \
    REQUEST(UpdateChildProfile)                               \
    REQUEST(RewriteChildFromSave)                             \
    REQUEST(DeleteChildProfile)                               \
    REQUEST(GetCRC)                                           \
    REQUEST(RefreshTokens)                                    \
    REQUEST(VerificationEmail)                                \
    REQUEST(ResetPasswordForUser)                             \
    REQUEST(CompleteEscapeRoom)                               \
    REQUEST(CompleteLesson)                                   \
    REQUEST(GetMessages)                                      \
    REQUEST(ReadMessage)                                      \
    REQUEST(GetEmojis)                                        \
    REQUEST(GetUserLanguage) /* not answered by the server */ \
    REQUEST(SetUserLanguage)                                  \
    REQUEST(SendKidFeedback)                                  \
    REQUEST(GetGlobalSettings)                                \
    REQUEST(GetTextFileFromS3)                                \
    REQUEST(CheckInternetConnection)                          \
    REQUEST(SetChildSession)                                  \
    REQUEST(SendDebugLogs)                                    \
    REQUEST(SendTalecraftData)                                \
    REQUEST(SendChildInvite)                                  \
    REQUEST(UpdateStats)                                      \
    REQUEST(UpdateTasks)                                      \
    REQUEST(UpdateItems)                                      \
    REQUEST(UpdateProfile)                                    \
    REQUEST(UpdateGemTransaction)                             \
    REQUEST(UpdateConsentStatus)

namespace backend {

/// All that can be asked of the backend.
enum class NetworkRequest {
#define REQUEST(name) name,
    QUILLMONT_REQUESTS(REQUEST)
#undef REQUEST
};

/// "LoginUser"
std::string NameOf(NetworkRequest request);

}  // namespace backend
