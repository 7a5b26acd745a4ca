#include "app/ConversationSettings.h"

#include "engine/app/App.h"
#include "engine/data/Json.h"

namespace app {
namespace {

engine::Json ReadObject(const engine::Files& files, const std::filesystem::path& path) {
    const auto text = files.Read(path);
    const auto json = text ? engine::ParseJson(*text) : std::nullopt;
    return json && json->is_object() ? *json : engine::Json::object();
}

}  // namespace

void PointConversationTo(engine::App& app, const std::string& familyServer) {
    const auto path = app.folders.data / "KivoSDKSettings.json";
    const engine::Json former = ReadObject(app.files, path);
    engine::Json settings = former;
    settings["host"] = familyServer + "/conversation";
    settings.update(ReadObject(app.files, app.folders.data / "homeserver" / "conversation.json"));
    if (settings != former)
        app.files.SaveSoon(path, engine::WriteJson(settings), engine::FileAccess::OwnerOnly);  // it holds a secret
}

}  // namespace app
