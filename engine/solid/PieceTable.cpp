#include "engine/solid/PieceTable.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "engine/data/Text.h"

namespace engine {

/// Words and numbers of one line; comments are left out.
class PieceTable::Line final {
public:
    explicit Line(const std::string& text) : text_(text) {
        const bool isComment = text.starts_with('#');
        words_.str(isComment ? "" : text.substr(0, text.find(" # ")));
    }

    /// False at the end.
    bool Next(std::string& word) { return bool(words_ >> word); }
    std::string Word() {
        std::string word;
        if (!Next(word)) Fail();
        return word;
    }
    float Number() {
        float number = 0;
        if (!(words_ >> number)) Fail();
        return number;
    }
    Vec3 Three() {
        const float x = Number(), y = Number();
        return {x, y, Number()};
    }
    Color Hex() {
        const std::string word = Word();
        if (word.size() != 7 || word[0] != '#') Fail();
        return Color::Hex(unsigned(std::stoul(word.substr(1), nullptr, 16)));
    }
    [[noreturn]] void Fail() const { throw std::runtime_error("this line of solids can't be understood: " + text_); }

private:
    const std::string text_;
    std::istringstream words_;
};

namespace {

constexpr float kRound = 1000;  // as round as the solid allows

bool IsSolid(const std::string& kind) {
    constexpr std::string_view kKinds[]{"box", "cube", "cylinder", "disc", "ball"};
    return std::ranges::count(kKinds, kind) > 0;
}

}  // namespace

void PieceTable::ReadMaterials(const std::string& text) {
    std::istringstream lines(text);
    for (std::string words; std::getline(lines, words);) {
        Line line(words);
        std::string name;
        if (!line.Next(name)) continue;
        SolidMaterial& material = materials_[name];
        material = {.base = line.Hex(), .shade = line.Hex(), .rim = line.Hex()};
        for (std::string key; line.Next(key);) {
            if (key == "alpha")
                material.base.a = line.Number();
            else if (key == "glow")
                material.glow = line.Number();
            else
                line.Fail();
        }
    }
}

void PieceTable::ReadPieces(const std::string& text) {
    std::istringstream lines(text);
    Piece* piece = nullptr;
    Pose* pose = nullptr;
    for (std::string words; std::getline(lines, words);) {
        Line line(words);
        std::string kind;
        if (!line.Next(kind)) continue;
        if (kind == "piece") {
            piece = &pieces_[line.Word()];
            std::string like;
            if (!line.Next(like)) continue;
            *piece = pieces_[line.Word()];
            for (std::string from; line.Next(from);) {
                const std::string to = line.Word();
                for (Solid& solid : piece->solids)
                    for (std::string* material : {&solid.material, &solid.inside})
                        if (*material == from) *material = to;
            }
        } else if (!piece) {
            line.Fail();
        } else if (kind == "joint") {
            Joint joint{.name = line.Word(), .at = line.Three()};
            if (std::string in; line.Next(in)) joint.parent = piece->FindJoint(line.Word());
            piece->joints.push_back(joint);
        } else if (kind == "pose") {
            pose = &piece->poses[line.Word()];
        } else if (kind == "bend" && pose) {
            Bend& bend = (*pose)[line.Word()];
            for (std::string key; line.Next(key);)
                (key == "move" ? bend.move : key == "turn" ? bend.turn : bend.size) = line.Three();
        } else if (IsSolid(kind)) {
            ReadSolid(*piece, kind, line);
        } else {
            line.Fail();
        }
    }
}

void PieceTable::ReadSolid(Piece& piece, const std::string& kind, Line& line) {
    Solid solid{.material = line.Word()};
    SolidShape& shape = solid.shape;
    const Vec3 size = line.Three();
    shape = {.width = size.x, .depth = size.y, .height = size.z};
    solid.at = line.Three();
    if (kind == "cylinder" || kind == "disc") shape.corner = kRound;
    if (kind == "cube") shape.corner = shape.edge = 1.3f;
    if (kind == "ball") shape.corner = shape.edge = kRound;
    for (std::string key; line.Next(key);) {
        if (key == "corner") {
            shape.corner = line.Number();
        } else if (key == "edge") {
            shape.edge = line.Number();
        } else if (key == "top") {
            shape.top = line.Number();
        } else if (key == "turn") {
            solid.turn = line.Three();
        } else if (key == "in") {
            solid.joint = piece.FindJoint(line.Word());
        } else if (key == "open") {
            const Vec3 open = line.Three();
            shape.openWidth = open.x, shape.openDepth = open.y, shape.openCorner = open.z;
            solid.inside = line.Word();
        } else if (key == "only") {
            solid.only = Split(line.Word(), ',');
        } else if (key == "not") {
            solid.except = Split(line.Word(), ',');
        } else if (key == "noshadow") {
            solid.castsShadow = false;
        } else if (key == "tube") {
            shape.isTube = true;
        } else {
            line.Fail();
        }
    }
    shape.hasUnderside = solid.turn.x != 0 || solid.turn.y != 0;
    piece.solids.push_back(std::move(solid));
}

const SolidMaterial* PieceTable::Material(std::string_view name) const {
    const auto found = materials_.find(name);
    return found == materials_.end() ? nullptr : &found->second;
}

std::vector<PlacedSolid> PieceTable::Solids(const PlacedPiece& placed) const {
    const auto found = pieces_.find(placed.piece);
    if (found == pieces_.end()) return {};
    const Placement place = Placement::Move(placed.position) *
                            Placement::Turn({placed.lean.x, placed.lean.y, placed.turn}) *
                            Placement::Scale(placed.size);
    std::vector<PlacedSolid> solids;
    for (const Solid& solid : found->second.solids) {
        const bool isOut = !solid.only.empty() && !std::ranges::count(solid.only, placed.pose);
        if (isOut || std::ranges::count(solid.except, placed.pose)) continue;
        solids.push_back({&solid, place * found->second.PlacementOf(placed, solid)});
    }
    return solids;
}

int PieceTable::Piece::FindJoint(std::string_view name) const {
    const auto found = std::ranges::find(joints, name, &Joint::name);
    return found == joints.end() ? -1 : int(found - joints.begin());
}

PieceTable::Bend PieceTable::Piece::BendOf(const PlacedPiece& placed, int joint) const {
    const auto bendIn = [&](std::string_view name) {
        const auto pose = poses.find(name);
        if (pose == poses.end()) return Bend{};
        const auto bend = pose->second.find(joints[std::size_t(joint)].name);
        return bend == pose->second.end() ? Bend{} : bend->second;
    };
    const Bend to = bendIn(placed.pose);
    if (placed.posed == 1) return to;
    const Bend from = bendIn(placed.fromPose);
    const float t = placed.posed;
    return {Lerp(from.move, to.move, t), Lerp(from.turn, to.turn, t), Lerp(from.size, to.size, t)};
}

Placement PieceTable::Piece::PlacementOf(const PlacedPiece& placed, const Solid& solid) const {
    Placement placement = Placement::Move(solid.at) * Placement::Turn(solid.turn);
    for (int i = solid.joint; i >= 0; i = joints[std::size_t(i)].parent) {
        const Bend bend = BendOf(placed, i);
        const Vec3 at = joints[std::size_t(i)].at;
        placement = Placement::Move(at + bend.move) * Placement::Turn(bend.turn) * Placement::Scale(bend.size) *
                    Placement::Move(at * -1) * placement;
    }
    return placement;
}

}  // namespace engine
