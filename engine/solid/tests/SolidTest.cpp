#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "engine/app/App.h"
#include "engine/data/tests/TemporaryFolder.h"
#include "engine/show/Canvas.h"
#include "engine/solid/SolidView.h"

namespace engine {
namespace {

constexpr char kMaterials[] = R"(# with a comment
red    #ff0000 #800000 #ffffff
blue   #0000ff #000080 #ffffff
glass  #00ff00 #008000 #ffffff  alpha .5
chosen #ffffff #ffffff #ffffff  glow 1)";

constexpr char kPieces[] = R"(piece floor
box red 100 100 2  0 0 -2
piece cube
cube blue 10 10 10  0 0 0
piece pane like cube blue glass
piece arm
joint shoulder 0 0 10
box blue 2 2 10  0 0 0  in shoulder
box red 4 4 1  0 0 12  only up
pose up
bend shoulder turn 180 0 0)";

TEST(SolidMeshTest, AllTrianglesLookOutwards) {
    const SolidShape shapes[]{
        {.width = 4, .depth = 2, .height = 3},
        {.width = 4, .depth = 4, .height = 4, .corner = 1000, .edge = 1000},
        {.width = 4, .depth = 4, .height = 4, .top = 2, .hasUnderside = true},
        {.width = 10, .depth = 10, .height = 8, .openWidth = 6, .openDepth = 5, .openCorner = 1.3f},
        {.width = 4, .depth = 2, .height = 3, .grown = .4f},
    };
    for (const SolidShape& shape : shapes)
        for (const SolidMesh& mesh : {MakeSolid(shape), MakeWalls(shape), MakeSolid(shape, MeshDetail::Coarse),
                                      MakeWalls(shape, MeshDetail::Coarse)})
            for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
                const SolidCorner &a = mesh.corners[mesh.indices[i]], &b = mesh.corners[mesh.indices[i + 1]],
                                  &c = mesh.corners[mesh.indices[i + 2]];
                const Vec3 front = Cross(b.point - a.point, c.point - a.point);
                if (front.Length() < .02f) continue;  // too thin to be seen
                ASSERT_GT(Dot(front, a.normal + b.normal + c.normal), 0) << shape.top << " " << shape.openWidth;
            }
}

TEST(PieceTableTest, PosesBendJointsAndChooseSolids) {
    PieceTable table;
    table.ReadMaterials(kMaterials);
    table.ReadPieces(kPieces);
    EXPECT_EQ(table.Solids({.piece = "arm"}).size(), 1u);
    const auto up = table.Solids({.piece = "arm", .position = {5, 0, 0}, .pose = "up"});
    ASSERT_EQ(up.size(), 2u);
    EXPECT_NEAR((up[0].placement.at - Vec3{5, 0, 20}).Length(), 0, 1e-4);
    const auto half = table.Solids({.piece = "arm", .pose = "up", .posed = .5f});
    EXPECT_NEAR((half[0].placement.at - Vec3{0, 10, 10}).Length(), 0, 1e-4);
    EXPECT_TRUE(table.Solids({.piece = "unknown"}).empty());
}

TEST(PieceTableTest, WhatCannotBeUnderstoodIsNamed) {
    for (const std::string line :
         {"box red 1 1", "sphere red 1 1 1 0 0 0", "box red 1 1 1 0 0 0 cornr 3", "bend a move"})
        try {
            PieceTable().ReadPieces("piece a\n" + line);
            ADD_FAILURE() << line;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find(line), std::string::npos) << error.what();
        }
    EXPECT_THROW(PieceTable().ReadMaterials("red #ff00 #000000 #000000"), std::runtime_error);
}

TEST(OrbitCameraTest, ARayLeadsBackToWhatIsSeen) {
    for (const float orbit : {0.f, 70.f, 200.f}) {
        const OrbitCamera camera{.look = {10, 20, 0}, .orbit = orbit};
        const Vec3 point{25, 5, 3}, seen = camera.ToPicture(point, 1.6f);
        const Ray ray = camera.RayThrough({seen.x, seen.y}, 1.6f);
        const Vec3 way = point - ray.from;
        EXPECT_NEAR(Cross(way, ray.way).Length(), 0, 1e-2);
        EXPECT_GT(Dot(way, ray.way), 0);
        const Vec3 half{1, 1, 1};
        EXPECT_NEAR(DistanceToBox(ray, point - half, point + half), way.Length(), 2);
        EXPECT_LT(DistanceToBox(ray, point + half * 3, point + half * 5), 0);
    }
}

class SolidViewTest : public testing::Test {
protected:
    /// A camera from above; the floor fills the picture.
    SolidView& Build() {
        if (Scene* former = app.world.FindScene("Solids")) app.world.Unload(*former);
        SolidView* view = nullptr;
        app.world.Build("Solids", [&view](Scene& scene) {
            scene.Add("Canvas").Add<Canvas>();
            view = &scene.Roots().back()->Add<SolidView>();
            view->table.ReadMaterials(kMaterials);
            view->table.ReadPieces(kPieces);
        });
        view->SetCamera({.tilt = 89, .distance = 100});
        return *view;
    }
    Image Look() {
        for (int i = 0; i < 120; ++i) app.Step();
        app.Draw();
        return app.screen.Read();
    }

    TemporaryFolder folder;
    App app{{.name = "solids", .width = 320, .height = 240, .headless = true, .data = folder}};
};

TEST_F(SolidViewTest, WhatIsDrawnInPartsLooksLikeAWhole) {
    const std::vector<PlacedPiece> pieces{{.piece = "floor"},
                                          {.piece = "cube", .position = {-12, 0, 0}, .isChosen = true},
                                          {.piece = "pane", .position = {4, 8, 0}}};
    SolidView& view = Build();
    const Image empty = (view.SetPieces({{.piece = "floor"}}), Look());
    for (const float x : {0.f, 9.f, -5.f}) {
        std::vector<PlacedPiece> moved = pieces;
        moved[1].position.x = x;
        view.SetPieces(moved);
        Look();
    }
    view.SetPieces(pieces);
    const Image inParts = Look();
    Build().SetPieces(pieces);
    const Image whole = Look();

    int different = 0, drawn = 0, clear = 0;
    for (std::size_t i = 3; i < whole.pixels.size(); i += 4) clear += whole.pixels[i] < 255;
    EXPECT_EQ(clear, 0) << "what is behind shows through";
    for (std::size_t i = 0; i < whole.pixels.size(); ++i) {
        different += std::abs(int(whole.pixels[i]) - int(inParts.pixels[i])) > 3;
        drawn += std::abs(int(whole.pixels[i]) - int(empty.pixels[i])) > 3;
    }
    EXPECT_EQ(different, 0);
    EXPECT_GT(drawn, 2000);
}

TEST_F(SolidViewTest, AThingIsSeenWhereItIs) {
    SolidView& view = Build();
    view.SetPieces({{.piece = "floor"}, {.piece = "cube", .position = {12, 6, 0}}});
    const Image image = Look();
    const Vec2 place = view.ToScreen({12, 6, 10});
    const std::uint8_t* there = image.At(int(place.x), image.height - 1 - int(place.y));
    const std::uint8_t* beside = image.At(image.width - 1 - int(place.x), image.height - 1 - int(place.y));
    EXPECT_GT(there[2], there[0] + 50);
    EXPECT_GT(beside[0], beside[2] + 50);
}

}  // namespace
}  // namespace engine
