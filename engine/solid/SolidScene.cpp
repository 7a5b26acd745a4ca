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

void SolidScene::Join(std::vector<Rect>& parts, Rect part) {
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

void SolidScene::ChangeAll() {
    shown_.clear();
    changes_ = mapChanges_ = {kWhole};
    const std::vector<PlacedPiece> pieces = std::exchange(pieces_, {});
    SetPieces(pieces);
}

void SolidScene::ChangePart(const Rect& part) { Join(changes_, part); }

void SolidScene::SetLight(const SolidLight& light) {
    if (light_ == light) return;
    const SolidLight before = std::exchange(light_, light);
    const bool keepsShadows =
        before.towards == light.towards && before.middle == light.middle && before.reach == light.reach;
    if (!keepsShadows) return ChangeAll();
    ++round_;
    ChangePicture();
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
        Join(changes_, shown.onPicture);
        Join(mapChanges_, shown.onMap);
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

        Box box;
        for (std::size_t i = 0; i < box.size(); ++i)
            box[i] = placed.placement * Vec3{i & 1 ? mesh.low.x : mesh.high.x, i & 2 ? mesh.low.y : mesh.high.y,
                                             i & 4 ? mesh.low.z : mesh.high.z};
        const float top = std::ranges::max(box, {}, &Vec3::z).z;
        drawn.rank = top > .6f ? 0 : top > -1 ? 1 : 2;
        drawn.onPicture = OnPicture(box);
        drawn.onMap = OnMap(box);

        Rect reach = drawn.onPicture;
        if (drawn.castsShadow) {
            const Vec3 light = Normalized(light_.towards);
            for (Vec3& corner : box) corner = corner - light * (std::max(0.f, corner.z - kDeepest) / light.z);
            reach = Around(reach, OnPicture(box));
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
    Vec3 low{1e9f, 1e9f, 1e9f}, high = low * -1;
    for (const SolidCorner& corner : mesh.corners) {
        const Vec3 p = corner.point;
        low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
    }
    place->second = {int(meshes_.size()), low, high};
    meshes_.push_back(std::move(mesh));
    return place->second;
}

namespace {

/// The rectangle around all points, and a little more for soft edges.
template <class Box, class F>
Rect AroundAll(const Box& box, float more, F place) {
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (const Vec3& corner : box) {
        const Vec3 p = place(corner);
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return {low.x - more, low.y - more, high.x - low.x + 2 * more, high.y - low.y + 2 * more};
}

}  // namespace

Rect SolidScene::OnPicture(const Box& box) const {
    constexpr float kNear = 8;
    const Vec3 eye = camera_.Eye(), back = camera_.Back();
    for (const Vec3& corner : box)
        if (-Dot(corner - eye, back) < kNear) return kWhole;  // it reaches behind the camera
    return AroundAll(box, .003f, [this](Vec3 corner) { return camera_.ToPicture(corner, aspect_); });
}

Rect SolidScene::OnMap(const Box& box) const {
    return AroundAll(box, .003f, [this](Vec3 corner) { return ToMap(corner); });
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
        if (a->rank != b->rank) return a->rank < b->rank;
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
