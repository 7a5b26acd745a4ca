#include "avatar/editor/AvatarEditorOption.h"
#include "avatar/sprites/AvatarResourcesManager.h"
#include "avatar/sprites/BuilderTable.h"
#include "avatar/sprites/NewAvatarGameManager.h"
#include "avatar/sprites/scenes/PictureAvatarScenes.h"
#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "ui/Buttons.h"

namespace avatar {
using namespace engine;
namespace {

const char* IconOf(BodyType body) {
    if (body == BodyType::Fat) return "avatar-icons/body-big";
    return body == BodyType::Wheelchair ? "avatar-icons/body-wheelchair" : "avatar-icons/body-slim";
}

void AddBodies(BuilderTable& table, NewAvatarGameManager& manager) {
    table.AddPage("Bodies", "avatar-icons/body-slim");
    const std::vector<Object*> lines = table.AddLines(2);
    for (const Gender gender : {Gender::Male, Gender::Female})
        for (const BodyType body :
             {BodyType::Fat, BodyType::Athletic, BodyType::Normal, BodyType::Tall, BodyType::Wheelchair})
            table
                .AddTile(
                    *lines[std::size_t(gender)], IconOf(body), [=, &manager] { manager.SetBody(gender, body); },
                    [=, &manager] {
                        const AvatarInfo& info = manager.CurrentAvatarInfo();
                        return info.gender == gender && info.bodyType == body;
                    })
                .icon->GetTransform()
                .SetScale(ShapeOf(body));
    Object& line = *table.AddLines(1).front();
    const auto& resources = table.GetWorld().System<AvatarResourcesManager>();
    for (const SkinTone tone : AvatarResourcesManager::kTones)
        table.AddDot(
            line, resources.ColorOf(tone), [=, &manager] { manager.SetSkinTone(tone); },
            [=, &manager] { return manager.CurrentAvatarInfo().skinTone == tone; });
}

/// All things of a kind, after a tile for none of them. The parts of a face have no such tile.
void AddGroup(BuilderTable& table, NewAvatarGameManager& manager, AssetType type, int lineCount) {
    const std::vector<Object*> lines = table.AddLines(lineCount);
    const auto wears = [&manager, type](const std::string& id) { return manager.CurrentAvatarInfo()[type] == id; };
    std::size_t place = 0;
    if (type != AssetType::Eyes && type != AssetType::Nose && type != AssetType::Lips)
        table
            .AddTile(
                *lines[place++], "ui/close", [&manager, type] { manager.TakeOff(type); }, [wears] { return wears(""); })
            .icon->SetColor(ui::color::inkSoft);
    for (const auto& asset : table.GetWorld().System<AvatarResourcesManager>().GetListByType(type))
        table.AddTile(
            *lines[place++ % lines.size()], asset.imageInTheButton,
            [&manager, type, id = asset.generalID] { manager.SetAsset(type, id); },
            [wears, id = asset.generalID] { return wears(id); });
}

void AddButton(BuilderTable& table, const char* name, const char* icon, float x, std::function<void()> onClick) {
    ui::IconButton(*table.middle,
                   {.name = name, .icon = icon, .tone = ui::tone::sun, .width = 150, .onClick = std::move(onClick)})
        .GetTransform()
        .SetPosition({x, -430});
}

}  // namespace

void BuildPartBuilder(Scene& scene) {
    BuilderTable& table = AddBuilderTable(scene, "PartBuilder");
    NewAvatarGameManager& manager = table.GetObject().Add<NewAvatarGameManager>();
    manager.avatar = table.avatar;
    manager.backgroundColors = {ui::color::sky, ui::color::mint, ui::color::sun, ui::color::lilac, ui::color::cream};
    manager.OnChange.Add(table, &BuilderTable::ShowChosen);

    AddBodies(table, manager);
    const struct {
        const char *name, *icon;
        std::vector<AssetType> groups;
    } pages[]{{"Hair", "avatar-icons-hair/curls-dark", {AssetType::Hair}},
              {"Face", "avatar-icons/round-brown", {AssetType::Eyes, AssetType::Nose, AssetType::Lips}},
              {"Clothes", "avatar-icons/star-tee", {AssetType::Shirt, AssetType::Pants, AssetType::Shoes}},
              {"Accessories", "avatar-icons/crown", {AssetType::Hat, AssetType::FaceAccessory, AssetType::Scarf}}};
    for (const auto& [name, icon, groups] : pages) {
        table.AddPage(name, icon);
        for (const AssetType type : groups) AddGroup(table, manager, type, groups.size() == 1 ? 3 : 1);
    }
    AddButton(table, "Outfit", "wardrobe/die", 480, [&manager] { manager.RandomOutfit(); });
    AddButton(table, "Background", "ui/refresh", 660, [&manager] { manager.ChangeBackground(); });
}

}  // namespace avatar
