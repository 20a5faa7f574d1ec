/*
 * Checks flocks from the neighbour search up to what is drawn. The lowest tests compare the grid
 * and a single job step with a plain scan over the boids. The others load a JSON scene through
 * Pond, run frames and then read a school's centre, the draws of the last picture or the values of
 * the shared skin. Steps run as jobs and may be drawn some frames later, so the number of frames
 * between a change and its check matters. Random numbers start from a fixed seed.
 */
#include "FindByName.h"
#include "TestWorld.h"
#include "effects/EffectTypes.h"
#include "effects/boids/BoidSchool.h"
#include "effects/boids/BoidsManager.h"
#include "effects/boids/Creatures.h"
#include "effects/boids/Leader.h"
#include "host/base/Random.h"
#include "host/content/Scenes.h"
#include "host/frame/PlayTime.h"
#include "host/objects/Destruction.h"
#include "host/picture/Picture.h"
#include "host/picture/PictureFixtures.h"

#include <gtest/gtest.h>

namespace Fennic::Solvane::Boids {
namespace {

/// A camera, and a scene with these objects, beside a manager of flocks.
struct Pond {
    explicit Pond(const std::string& objects) {
        // The seed comes before the scene is loaded, so that the schools spawn in the same places
        // in each run.
        Host::Random::Seed(1);
        Host::AddCamera();
        content.Write("scenes/Pond.json", R"({"$objects": [
            {"$components": [{"$type": "BoidsManager", "m_Mesh": "Mesh", "m_Material": "Skin"}]}, )" +
                                              objects + "]}");
        // Nobody awaits the load. The four frames below let it finish and bring the flock into the
        // picture, so tests may read Draws right after construction.
        Host::Scenes::LoadAsync("Pond").Forget();
        world.Run(4, 1.0 / 72);
    }

    static std::vector<std::shared_ptr<const Host::ManyDrawn>> Draws() {
        std::vector<std::shared_ptr<const Host::ManyDrawn>> draws;
        // Everything in the first camera's picture is taken, so tests that count draws rely on a
        // scene that shows nothing else.
        for (const Host::DrawnThing& thing : Host::Picture::LastFrame().at(0).things) {
            draws.push_back(thing.many);
        }
        return draws;
    }

    const TestContent content{{"project.json", R"({"scenes": ["Pond"]})"},
                              {"catalogue.json", R"([{"address": "Mesh", "file": "mesh.json", "type": "Mesh"},
                                  {"address": "Skin", "file": "skin.json", "type": "Material"},
                                  {"address": "Start", "file": "start.json", "type": "BoidSnapShot"}])"},
                              {"start.json", R"({"UseColor": true, "Color": "#00FF00",
                                  "DataList": [{"Position": [5, 0, 20], "Velocity": [0, 0, 1]}]})"},
                              {"mesh.json", R"({"shapes": [{"shape": "box"}]})"},
                              {"skin.json", R"({"m_look": "Fish"})"}};
    // The world reads its content from the folder above, so it must be declared after the content;
    // it is also destroyed first.
    TestWorld world{{.application = {.contentFolder = content.Folder()}, .types = {RegisterEffectTypes}}};
};

// Both texts are JSON members without a comma at the end. A caller that passes its own param
// replaces the default MaxSpeed and has to name it again if it matters.
std::string School(int count, const std::string& fields, const std::string& param = R"("MaxSpeed": 1)") {
    return fmt::format(R"({{"$position": [0, 0, 10], "$components": [{{"$type": "BoidSchool", "m_spawnRadius": 0.5, {},
        "m_param": {{"Count": {}, "CullingDistance": 40, "StaminaBaseValue": 1, "LongStaminaBaseValue": 1, {}}}}}]}})",
                       fields, count, param);
}

TEST(NeighbourGrid, FindsWhatAPlainScanFinds) {
    Host::RandomSource random(1);
    // The spreads go from a crowd within about one cell to a sparse cloud. The last centre tests
    // negative and large coordinates, where neighbouring floats are about 0.004 apart.
    for (const auto [centre, spread] : {std::pair{0.0f, 0.3f}, {0, 2}, {0, 6}, {-40000, 2}}) {
        std::vector<glm::vec3> positions;
        // An odd count makes the halves unequal: 151 even indices and 150 odd ones.
        for (int i = 0; i < 301; ++i) {
            positions.push_back(centre + random.Direction() * random.Float(0, spread));
        }
        // One grid serves both parities, so the second Build must leave nothing of the first.
        NeighbourGrid grid(positions.size());
        for (const std::size_t parity : {0u, 1u}) {
            grid.Build(positions, std::vector<Boid>(positions.size()), parity, 0.5f);
            for (const glm::vec3& point : positions) {
                int missed = 0;
                for (std::size_t i = parity; i < positions.size(); i += 2) {
                    // The scan counts up and the grid counts down, so zero means that both found
                    // equally many. A lost neighbour leaves the sum positive, one reported twice
                    // makes it negative.
                    missed += glm::distance(point, positions[i]) < 0.5f;
                }
                // The grid may also offer boids that are too far away, so the same distance test
                // is applied to them.
                grid.ForEachNear(point,
                                 [&](const auto& near) { missed -= glm::distance(point, near.position) < 0.5f; });
                ASSERT_EQ(missed, 0) << centre << " " << spread;
            }
        }
    }
}

TEST(Flock, AStepWithTheGridEqualsOneWithAPlainScan) {
    Host::RandomSource random(1);
    const Param param{.MaxSpeed = 2,
                      .LeaveDistance = 0.3f,
                      .LeavePower = 0.1f,
                      .LeaveRatePow = 1,
                      .UnionDistance = 0.6f,
                      .UnionPower = 0.1f,
                      .UnionRatePow = 1,
                      .SyncDistance = 0.4f,
                      .SyncPower = 0.1f};
    for (const float centre : {0.0f, -4000.0f}) {
        std::vector<glm::vec3> positions;
        std::vector<Boid> boids;
        for (int i = 0; i < 300; ++i) {
            positions.push_back(centre + random.Direction() * random.Float(0, 2));
            boids.emplace_back(Host::NoRotation, random.Direction(), 0, 0, 0, param);
        }
        // Each call begins with a fresh context and the same input, so the two results differ only
        // by the search.
        const auto step = [&](bool isPlainScan) {
            Context context{.Param = param, .TimeRate = 1, .Grid = NeighbourGrid(boids.size())};
            BoidsJob::InitializeJob{positions, boids, &context}.Run();
            if (isPlainScan) {
                // With an infinite cell size the grid offers all the even boids to each query.
                // This must follow InitializeJob, whose own grid it replaces.
                context.Grid.Build(positions, boids, 0, std::numeric_limits<float>::infinity());
            }
            std::vector<glm::vec3> nextPositions(boids.size());
            std::vector<Boid> next(boids.size());
            for (std::size_t i = 0; i < boids.size(); ++i) {
                // Results go to separate arrays, so each boid sees its neighbours as they were
                // before the step and the order of the loop does not matter.
                BoidsJob::MainProcessJob{positions, boids, nextPositions, next, {}, &context}.Run(i);
            }
            return next;
        };
        const auto byGrid = step(false);
        const auto byScan = step(true);
        for (std::size_t i = 0; i < boids.size(); ++i) {
            // The two searches may add up neighbours in a different order, which changes the last
            // digits of a float sum.
            ASSERT_LT(glm::distance(byGrid[i].Velocity, byScan[i].Velocity), 1e-4f) << centre << " " << i;
            ASSERT_EQ(byGrid[i].Velocity == boids[i].Velocity, i % 2 == 1) << "Only the even boids steer.";
        }
    }
}

TEST(Flock, ObeysTheFeedsThatItsMasksAdmit) {
    // The school's own feed pulls it up, and a global one of the layer "Hand" to the right.
    const std::string pull = R"("Distance": 200, "Power": -0.05)";
    // The text begins with a comma because it is appended to a school in the list of objects.
    const std::string feeds = fmt::format(R"(, {{"$id": "above", "$position": [0, 99, 10]}},
        {{"$position": [99, 0, 10], "$components": [{{"$type": "GlobalBoidsFeed", "Masks": ["Layer_Hand"], "Feeds": [{{{}}}]}}]}})",
                                          pull);
    // The two flags tell whether the flock goes up, by its own feed, and right, by the global one.
    // A disable mask can stop either by category or by layer. Enable masks that name only a layer
    // still let the school's own feed through, as the last two cases show.
    const std::tuple<const char*, bool, bool> cases[] = {
        {R"("m_disableMasks": [])", true, true},
        {R"("m_disableMasks": ["Category_Self"])", false, true},
        {R"("m_disableMasks": ["Category_Global"])", true, false},
        {R"("AdditionalDisableMask": ["Layer_Hand"])", true, false},
        {R"("m_enableMasks": ["Layer_Basic"])", true, false},
        {R"("m_enableMasks": [], "AdditionalEnableMask": ["Layer_Hand"])", true, true},
    };
    for (const auto& [masks, goesUp, goesRight] : cases) {
        Pond pond(School(20, fmt::format(R"({}, "m_feeds": [{{"Target": "#above", {}}}])", masks, pull)) + feeds);
        pond.world.Run(200, 1.0 / 72);
        const glm::vec3 centre = Host::SceneObject::FindFirst<BoidSchool>()->Center();
        // The spawn radius is 0.5, so a centre beyond 1 cannot come from the scatter at the start.
        EXPECT_EQ(std::pair(centre.y > 1, centre.x > 1), std::pair(goesUp, goesRight)) << masks;
    }
}

TEST(Flock, ASideFeedOnlyTurnsABoidThatBeginsFromASnapshot) {
    // The boid starts at (5, 0, 20) and swims along z, with the rock ahead of it on the right at
    // (6, 0, 21).
    Pond pond(School(1, R"("m_snapshot": "Start", "UpdateTiming": "PreUpdate",
                           "m_feeds": [{"Target": "#rock", "Distance": 9, "Power": 0.1, "VectorType": "Side"}])",
                     R"("MaxSpeed": 9)") +
              R"(, {"$id": "rock", "$position": [6, 0, 21]})");
    const auto draw = Pond::Draws().at(0);
    const glm::mat4 place = draw->places.at(0);
    // Column 3 of the matrix is the position and column 2 the forward axis. The boid has hardly
    // moved, but its heading already has a negative x.
    EXPECT_LT(glm::distance(glm::vec3(place[3]), {5, 0, 20}), 0.1f);
    EXPECT_LT(place[2].x, -0.05f) << "It turns away to the left.";
    // The green comes from the snapshot, which sets UseColor.
    EXPECT_EQ(std::get<std::vector<glm::vec4>>(*draw->overrides.Find("_BaseColor"))[0], glm::vec4(0, 1, 0, 1));
}

TEST(Flock, OnlyTheEarlyTimingDrawsAStepInItsOwnFrame) {
    for (const auto [timing, lateFrames] :
         {std::pair("PreUpdate", 0), {"UpdateAfterLateUpdate", 1}, {"UpdateAfterSkinning", 1}}) {
        Pond pond(School(5, fmt::format(R"("UpdateTiming": "{}")", timing)));
        // The camera is now 89 from the school, and CullingDistance is 40.
        Host::Camera::Main()->Place()->SetPosition({0, 0, 99});  // out of sight
        // The later timings still show the step made before the camera moved, so one more frame
        // with a draw is expected. PreUpdate gets no such frame, and its check reads the picture
        // from construction.
        pond.world.Run(lateFrames);
        EXPECT_EQ(Pond::Draws().size(), 1u) << timing;
        pond.world.Run();
        EXPECT_EQ(Pond::Draws().size(), 0u) << timing;
    }
}

TEST(Flock, SchoolsKeepTheirColoursAcrossBatches) {
    // The schools have 1000 + 24 = 1024 boids together. A batch holds 1023, so one boid is left
    // for a second draw. The empty school must add no draw.
    Pond pond(School(1000, R"("m_Color": "#FF0000", "UpdateTiming": "PreUpdate")") + "," +
              School(24, R"("m_Color": "#0000FF")") + "," + School(0, R"("m_FishType": 1)"));
    auto draws = Pond::Draws();
    ASSERT_EQ(draws.size(), 2u);
    // Sorting by size puts the single boid first, whatever the order of drawing was.
    std::ranges::sort(draws, {}, [](const auto& draw) { return draw->places.size(); });
    const auto colour = [&](std::size_t draw, std::size_t index) {
        return std::get<std::vector<glm::vec4>>(*draws[draw]->overrides.Find("_BaseColor"))[index];
    };
    EXPECT_EQ(draws[0]->places.size(), 1u);
    EXPECT_EQ(draws[1]->places.size(), 1023u);
    // The change of colour falls inside the large batch: indices 0 to 999 are the red school and
    // 1000 to 1022 the blue one, whose last boid is in the other draw.
    EXPECT_EQ(colour(1, 999), glm::vec4(1, 0, 0, 1));
    EXPECT_EQ(colour(1, 1000), glm::vec4(0, 0, 1, 1));
    EXPECT_EQ(colour(0, 0), glm::vec4(0, 0, 1, 1));
}

TEST(Flock, AnOverriddenColourKeepsItsLastValueAndEndsWithItsManager) {
    Pond pond(School(1, R"("m_FishType": 0)"));
    const auto manager = BoidsManager::Instance();
    manager->SetIsOverrideColor(true);
    manager->SetOverrideIntensity(1);
    pond.world.Run();
    // The skin is a shared asset that outlives the manager, so a value left in it would tint
    // whatever uses it next.
    const auto skin = Host::Assets::BuiltIn<Host::Material>("Skin");
    EXPECT_EQ(skin->GetFloat("_OverrideIntensity"), 1);
    manager->SetOverrideIntensity(0.25f);
    // Switching the override off must not reset the skin: the last intensity, 0.25, is still
    // written in the next frame.
    manager->SetIsOverrideColor(false);
    pond.world.Run();
    EXPECT_EQ(skin->GetFloat("_OverrideIntensity"), 0.25f);
    for (const bool isActive : {false, true}) {  // the fish of the next scene may have the same skin
        manager->Self()->SetActive(isActive);
        // No frame runs in between, so the value must be cleared and restored within SetActive
        // itself.
        EXPECT_EQ(skin->GetFloat("_OverrideIntensity"), isActive ? 0.25f : 0);
    }
    Host::DestroyNow(manager);
    EXPECT_EQ(skin->GetFloat("_OverrideIntensity"), 0);
}

// The street and its dream are both loaded, but only one of them is active.
TEST(Flock, OnlyAnActiveSceneIsTheOneThatSequencesColourAndSwitch) {
    Pond pond(R"({"$name": "Street", "$components": [{"$type": "BoidsManager"}, {"$type": "TownDreamBoidsSelecter"}]},
                 {"$name": "Dream", "$components": [{"$type": "BoidsManager"},
                  {"$type": "TownDreamBoidsSelecter", "m_references": {"Boid1": "#dreamSet"}}]},
                 {"$name": "DreamSet", "$id": "dreamSet"})");
    // Pond brings a manager of its own, which has to go before one of these two can be the
    // instance.
    Host::DestroyNow(BoidsManager::Instance());
    const auto street = Find("Street");
    const auto dream = Find("Dream");
    for (const bool isDreaming : {true, false, true}) {
        // On the way back the street is switched on while the dream is still active, so for a
        // moment there are two active managers, and the instance must still end up as the
        // street's.
        street->SetActive(!isDreaming);
        dream->SetActive(isDreaming);
        EXPECT_EQ(BoidsManager::Instance()->Self(), isDreaming ? dream : street);
        // The request is static and names no scene. Only the dream's selecter refers to the set,
        // so the set appears only if the request reaches that one.
        BoidsManager::RequestBoidSelectState(TownDreamBoidsSelecter::SelectType::Boid1);
        EXPECT_EQ(IsShown("DreamSet"), isDreaming);
        // This hides the set again; otherwise the next pass would find it still shown.
        BoidsManager::RequestBoidSelectState(TownDreamBoidsSelecter::SelectType::Disable);
    }
    // The destroyed manager is the inactive one, so it must not clear an instance that belongs to
    // the dream.
    Host::DestroyNow(street);
    EXPECT_EQ(BoidsManager::Instance()->Self(), dream);
}

TEST(Flock, AMaskNamesItsBitsOrAllOfThem) {
    // The 6 is 2 + 4, one bit for each name in the list. A mask may also be a single name or a
    // number, and -1 sets all bits.
    for (const auto& [masks, bits] : {std::pair(R"(["Layer_Hand", "Layer_BigFish"])", 6u),
                                      {R"("Layer_All")", FeedMask::Layer_All},
                                      {"-1", FeedMask::Layer_All}}) {
        Pond pond(fmt::format(R"({{"$components": [{{"$type": "GlobalBoidsFeed", "Masks": {}}}]}})", masks));
        EXPECT_EQ(Host::SceneObject::FindFirst<GlobalBoidsFeed>()->Masks, bits) << masks;
    }
}

TEST(Flock, FollowsItsLeaderAndEndsWhileItsJobsRun) {
    Pond pond(School(30, R"("m_feeds": [{"Target": "#leader", "Distance": 20, "Power": -2, "PowerPower": 1}])") +
              R"(, {"$id": "anchor", "$position": [0, 0, 10]}, {"$id": "leader", "$components": [
                    {"$type": "Leader", "m_anchor": "#anchor", "m_radius": 2, "m_speed": 0.25, "m_height": 0}]})");
    const auto school = Host::SceneObject::FindFirst<BoidSchool>();
    for (int second = 0; second < 60; second += 5) {
        // Each pass is 5 seconds at 36 frames a second. The distance is checked twelve times along
        // the leader's path, since a flock that stood still could be near it once by chance.
        pond.world.Run(5 * 36, 1.0 / 36);
        EXPECT_LT(glm::distance(school->Center(), Host::SceneObject::FindFirst<Leader>()->Position()), 1) << second;
    }

    const auto centerAfter = [&](int frames) {
        pond.world.Run(frames, 1.0 / 36);
        return school->Center();
    };
    // Play time stands still for as long as this subscription lasts.
    Host::Subscription pause = Host::HoldPlayTime();
    const glm::vec3 center = centerAfter(3);  // a step is seen up to two frames later
    EXPECT_EQ(centerAfter(9), center);
    pause.End();
    EXPECT_NE(centerAfter(3), center);

    school->SetEnabled(false);
    school->SetEnabled(true);
    // Scheduling by hand makes sure that a job is under way when the school is destroyed in the
    // next line, so its end has to cope with running work.
    school->Schedule();
    Host::DestroyNow(school);
    pond.world.Run();
    EXPECT_TRUE(Pond::Draws().empty());
}

TEST(Flock, BadNumbersLeaveFlocksAndParticlesFinite) {
    // The power of -900 overflows on purpose: a distance at half the range would give 0.5 to the
    // power of -900, which is 2 to the power of 900, far above the largest float. LeaveDistance 9
    // makes the whole school neighbours.
    Pond pond(School(20, R"("m_FishType": 0)", R"("MaxSpeed": 1, "LeaveDistance": 9, "LeaveRatePow": -900,
                     "LeavePower": 1, "StaminaAmplitude": 1, "StaminaPower": 0.5)") +
              R"(, {"$id": "sparks", "$position": [0, 0, 5], "$scale": [1, 0, 1], "$components": [
                    {"$type": "ParticleEmittor", "m_Positions": [[0, 0, 0]], "m_Velocity": [1, 1, 1],
                     "m_Bounds": {"m_size": [1, 0, 0]}},
                    {"$type": "ParticleEmittorManager", "m_Mesh": "Mesh", "m_Material": "Skin", "m_Emittors": ["#sparks"],
                     "m_CullingDistance": 0, "m_IsNoCulling": true}]})");
    pond.world.Run(20);
    ASSERT_EQ(Pond::Draws().size(), 2u);
    for (const auto& draw : Pond::Draws()) {
        EXPECT_TRUE(std::ranges::all_of(draw->places, [](const glm::mat4& place) { return IsFinite(place[3]); }));
        EXPECT_TRUE(std::isfinite(std::get<std::vector<glm::vec4>>(*draw->overrides.Find("_BaseColor"))[0].a));
        // The particles have one place and the flock has 20, which tells the two draws apart.
        if (draw->places.size() == 1) {
            EXPECT_LT(std::abs(draw->places[0][3].x), 1) << "The particle wraps along its box's one axis.";
        } else {
            EXPECT_EQ(draw->places.size(), 20u);
        }
    }
}

TEST(JellyFish, StaysAboveTheGroundAndInTheHand) {
    // The ground is 1 thick and centred at -0.5, so its top is at y = 0, the lower limit checked
    // below.
    Pond pond(R"({"$position": [0, -0.5, 0], "$components": [{"$type": "Collider", "m_size": [99, 1, 99]}]},
        {"$position": [0, 1.5, 0], "$rotation": [150, 0, 0], "$components": [
            {"$type": "JellyFish", "Speed": 0.2, "SpeedCurve": [[0, 1]], "TargetLayer": ["Default"], "MaxHeight": 2}]})");
    const auto jellyfish = Host::SceneObject::FindFirst<JellyFish>();
    for (int second = 0; second < 60; ++second) {
        pond.world.Run(36, 1.0 / 36);
        ASSERT_GT(jellyfish->Place()->Position().y, 0) << second;
        ASSERT_LT(jellyfish->Place()->Position().y, 3.5f) << second;
    }

    jellyfish->OnSelectEnter();
    const glm::vec3 hand{1, 1, 1};
    jellyfish->Place()->SetPosition(hand);
    pond.world.Run(36, 1.0 / 36);
    // While it is held, only the hand may move it, so the place must be exactly the same after a
    // second.
    EXPECT_EQ(jellyfish->Place()->Position(), hand);
    jellyfish->OnSelectExit();
    pond.world.Run(36, 1.0 / 36);
    EXPECT_NE(jellyfish->Place()->Position(), hand);
}

}  // namespace
}  // namespace Fennic::Solvane::Boids
