#include "engine/solid/SolidScene.h"

#include <algorithm>
#include <functional>

#include "engine/draw/ChangedParts.h"
#include "engine/draw/PixelArea.h"

namespace engine {
namespace {

constexpr float kRim = .38f, kDeepest = -10;  // units
constexpr Rect kWhole{0, 0, 1, 1};

std::uint64_t NumberOf(const PlacedPiece& piece) {
    std::uint64_t number = 0;
    const auto mix = [&number](auto value) { number = ChangedParts::Mix(number, std::hash<decltype(value)>()(value)); };
    for (const std::string_view text : {piece.piece, piece.pose, piece.fromPose, piece.material}) mix(text);
    for (const Vec3 v : {piece.position, piece.size}) mix(v.x), mix(v.y), mix(v.z);
    for (const float value : {piece.turn, piece.lean.x, piece.lean.y, piece.posed, piece.changed}) mix(value);
    mix(piece.isChosen);
    return number;
}

/// Few parts are redrawn faster than many: those that touch become one.
void AddPart(std::vector<Rect>& parts, Rect part) {
    part = Intersection(part, kWhole);
    if (part.width <= 0 || part.height <= 0) return;
    for (std::size_t i = 0; i < parts.size();) {
        if (!parts[i].Overlaps(part)) {
            ++i;
            continue;
        }
        part = Around(part, parts[i]);
        parts.erase(parts.begin() + std::ptrdiff_t(i));
        i = 0;
    }
    parts.push_back(part);
}

std::array<float, 4> Four(const Color& color, float fourth) { return {color.r, color.g, color.b, fourth}; }

SolidScene::Instance InstanceOf(const Placement& p, const SolidMaterial& material) {
    return {{p.x.x, p.y.x, p.z.x, p.at.x, p.x.y, p.y.y, p.z.y, p.at.y, p.x.z, p.y.z, p.z.z, p.at.z},
            Four(material.base, material.base.a),
            Four(material.shade, material.glow),
            Four(material.rim, 0)};
}

SolidMaterial Between(const SolidMaterial& from, const SolidMaterial& to, float t) {
    return {Lerp(from.base, to.base, t), Lerp(from.shade, to.shade, t), Lerp(from.rim, to.rim, t),
            Lerp(from.glow, to.glow, t)};
}

/// What lies on the ground comes first, what shines last, and its outer solids before the inner ones; all else from far
/// to near.
float OrderOf(const Solid& solid, const SolidMaterial& material, int index, float away) {
    if (material.glow < 1) return away;
    const bool isMark = solid.at.z < .1f && solid.shape.height < .3f;
    return (isMark ? 10000.f : -10000.f) - float(index);
}

}  // namespace

void SolidScene::ChangeAll() {
    shown_.clear();
    changes_ = mapChanges_ = {kWhole};
    const std::vector<PlacedPiece> pieces = std::exchange(pieces_, {});
    SetPieces(pieces);
}

void SolidScene::ChangePicture() { changes_ = {kWhole}; }

void SolidScene::SetLight(const SolidLight& light) {
    if (light_ == light) return;
    light_ = light;
    ChangeAll();
}

void SolidScene::SetCamera(const OrbitCamera& camera, float aspect) {
    if (camera_ == camera && aspect_ == aspect) return;
    camera_ = camera;
    aspect_ = aspect;
    const std::vector<Rect> mapChanges = mapChanges_;
    ChangeAll();
    mapChanges_ = mapChanges;  // the light stays where it is
}

void SolidScene::SetPieces(const std::vector<PlacedPiece>& pieces) {
    if (pieces == pieces_) return;
    pieces_ = pieces;
    ++round_;
    const auto change = [this](const Shown& shown) {
        AddPart(changes_, shown.onPicture);
        AddPart(mapChanges_, shown.onMap);
    };
    for (const PlacedPiece& piece : pieces) {
        const auto [place, isNew] = shown_.try_emplace(NumberOf(piece));
        if (isNew) {
            place->second = Make(piece);
            change(place->second);
        }
        place->second.seen = round_;
    }
    std::erase_if(shown_, [&](const auto& entry) {
        if (entry.second.seen == round_) return false;
        change(entry.second);
        return true;
    });
}

SolidScene::Shown SolidScene::Make(const PlacedPiece& piece) {
    Shown shown;
    int index = 0;
    for (const PlacedSolid& solid : table_.Solids(piece)) Add(shown, solid, piece, index++);
    return shown;
}

void SolidScene::Add(Shown& shown, const PlacedSolid& placed, const PlacedPiece& piece, int index) {
    const Solid& solid = *placed.solid;
    const float away = -Dot(placed.placement.at - camera_.Eye(), camera_.Back());
    const auto add = [&](const SolidShape& shape, bool walls, const std::string& name, bool isRim) {
        const SolidMaterial* found = table_.Material(name);
        if (!found) return;
        SolidMaterial material = *found;
        if (const SolidMaterial* other = piece.changed > 0 && !isRim ? table_.Material(piece.material) : nullptr)
            material = Between(material, *other, piece.changed);
        const Mesh& mesh = MeshOf(shape, walls);
        Drawn drawn{.instance = InstanceOf(placed.placement, material), .mesh = mesh.index};
        const bool isClear = material.base.a < 1;
        drawn.layer = isRim ? Layer::Rim : isClear ? Layer::Clear : piece.isChosen ? Layer::Chosen : Layer::Plain;
        drawn.order = OrderOf(solid, material, index, away);
        drawn.castsShadow = solid.castsShadow && !isClear && !isRim;

        const Placement& p = placed.placement;
        const float scale = std::max({p.x.Length(), p.y.Length(), p.z.Length()});
        const Vec3 middle = p * mesh.middle;
        const float radius = mesh.radius * scale;
        drawn.onPicture = BallOnPicture(middle, radius);
        const Vec3 onMap = ToMap(middle);
        const float mapRadius = radius / (2 * light_.reach) + .002f;
        drawn.onMap = {onMap.x - mapRadius, onMap.y - mapRadius, 2 * mapRadius, 2 * mapRadius};

        Rect reach = drawn.onPicture;
        if (drawn.castsShadow) {
            const Vec3 light = Normalized(light_.towards);
            const float down = std::max(0.f, middle.z - kDeepest) / light.z;
            reach = Around(reach, BallOnPicture(middle - light * down, radius + .5f));
            shown.onMap = shown.onMap.width > 0 ? Around(shown.onMap, drawn.onMap) : drawn.onMap;
        }
        shown.onPicture = shown.onPicture.width > 0 ? Around(shown.onPicture, reach) : reach;
        shown.solids.push_back(drawn);
    };
    if (piece.isChosen && solid.castsShadow) {
        SolidShape larger = solid.shape;
        larger.grown = kRim;
        larger.openWidth = 0;
        add(larger, false, "chosen", true);
    }
    add(solid.shape, false, solid.material, false);
    if (solid.shape.openWidth > 0) add(solid.shape, true, solid.inside, false);
}

const SolidScene::Mesh& SolidScene::MeshOf(const SolidShape& shape, bool walls) {
    const auto [place, isNew] = meshOf_.try_emplace({shape, walls});
    if (!isNew) return place->second;
    SolidMesh mesh = walls ? MakeWalls(shape) : MakeSolid(shape);
    const Vec3 middle{0, 0, shape.height / 2};
    float radius = 0;
    for (const SolidCorner& corner : mesh.corners) radius = std::max(radius, (corner.point - middle).Length());
    place->second = {int(meshes_.size()), middle, radius};
    meshes_.push_back(std::move(mesh));
    return place->second;
}

Rect SolidScene::BallOnPicture(Vec3 middle, float radius) const {
    const Vec3 seen = camera_.ToPicture(middle, aspect_);
    if (seen.z < radius * 2) return kWhole;  // the camera is in it, or nearly
    const float half = .5f * radius / (camera_.Reach() * (seen.z - radius)) + .002f;
    return {seen.x - half / aspect_, seen.y - half, 2 * half / aspect_, 2 * half};
}

Vec3 SolidScene::ToMap(Vec3 point) const {
    const Vec3 light = Normalized(light_.towards), right = Normalized(Cross({0, 0, 1}, light));
    const Vec3 way = point - light_.middle;
    const float scale = 1 / (2 * light_.reach);
    return {.5f + Dot(way, right) * scale, .5f + Dot(way, Cross(light, right)) * scale, .5f + Dot(way, light) * scale};
}

std::vector<const SolidScene::Drawn*> SolidScene::Within(const Rect& part) const {
    std::vector<const Drawn*> found;
    for (const auto& [number, shown] : shown_) {
        if (!shown.onPicture.Overlaps(part)) continue;
        for (const Drawn& drawn : shown.solids)
            if (drawn.onPicture.Overlaps(part)) found.push_back(&drawn);
    }
    std::ranges::sort(found, [](const Drawn* a, const Drawn* b) {
        if (a->layer != b->layer) return a->layer < b->layer;
        if (a->layer == Layer::Clear && a->order != b->order) return a->order > b->order;
        return a->mesh < b->mesh;
    });
    return found;
}

std::vector<const SolidScene::Drawn*> SolidScene::Casters(const Rect& partOfMap) const {
    std::vector<const Drawn*> found;
    for (const auto& [number, shown] : shown_)
        for (const Drawn& drawn : shown.solids)
            if (drawn.castsShadow && drawn.onMap.Overlaps(partOfMap)) found.push_back(&drawn);
    std::ranges::sort(found, {}, &Drawn::mesh);
    return found;
}

}  // namespace engine
