#include "shell/small/CursorManager.h"

#include "engine/app/App.h"
#include "engine/app/WindowEvents.h"
#include "engine/draw/AtlasFile.h"
#include "foundation/log/Logger.h"

namespace shell {
using namespace engine;
namespace {

/// From its file: the window system draws it, not the graphics driver.
std::optional<Image> FindPicture(const App& app, const std::string& name) {
    const std::string atlasName = AtlasOf(name);
    const auto file = app.files.Read(app.folders.content / "pictures" / (atlasName + ".atlas"));
    if (!file) return {};
    const auto atlas = AtlasFile::Read({reinterpret_cast<const std::uint8_t*>(file->data()), file->size()});
    const auto found =
        atlas ? atlas->pictures.find(name.substr(atlasName.size() + 1)) : decltype(atlas->pictures.end()){};
    if (!atlas || found == atlas->pictures.end()) return {};
    const AtlasFile::Picture& part = found->second;
    Image picture(part.width, part.height);
    for (int y = 0; y < part.height; ++y)
        std::copy_n(atlas->page.At(part.x, part.y + y), std::size_t(part.width) * 4, picture.At(0, y));
    return picture;
}

}  // namespace

void CursorManager::ChangeCursor(const std::string& picture, Vec2 pointsAt) {
    const auto image = FindPicture(GetWorld().System<App>(), picture);
    if (!image) return foundation::Logger::LogError("shell::CursorManager", "There is no picture " + picture);
    SetCursor(*image, pointsAt);
    currentCursor_ = picture;
}

void CursorManager::SetCursorVisibility(bool visible) { ShowCursor(visible); }

}  // namespace shell
