#include "shell/startup/Localizer.h"

#include "backend/requests/RequestCaller.h"
#include "engine/core/World.h"
#include "foundation/language/LocalizationResolver.h"

namespace shell {

engine::Object& MakeLocalizer(engine::Object& parent) {
    engine::Object& object = parent.Add("Localizer");
    object.Add<foundation::LocalizationResolver>().download = [](const std::string& language, auto onTable,
                                                                 auto onFail) {
        backend::RequestCaller::Instance()->RequestCSVFromS3(language, onTable,
                                                             [onFail](auto, const std::string&) { onFail(); });
    };
    return object;
}

}  // namespace shell
