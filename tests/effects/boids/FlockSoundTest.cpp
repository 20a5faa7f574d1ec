/*
 * Builds small scenes of schools with sounds and checks which cues reach the listener. A
 * BoidSoundSource limits how many schools sound at once, so moving the simulated head or switching
 * a school off must hand the place to another school. The last test covers the other task of that
 * component, which is to copy a template sound to schools that have none. Scenes are JSON text run
 * by a ControlRig, whose scripts wait for cues by name.
 */
#include "effects/boids/BoidSchool.h"
#include "game/interaction/ControlRig.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::Boids {
namespace {

// The id also names the child that holds the sound: "left" refers to "#left sound". Height and
// depth are the same for all such schools, so x alone decides which is nearer.
std::string SchoolWithSound(std::string_view id, float x, std::string_view cue) {
    return fmt::format(R"({{"$id": "{0}", "$position": [{1}, 1, 3],
        "$components": [{{"$type": "BoidSchool", "m_param": {{"Count": 1}}, "SoundSource": "#{0} sound"}}],
        "$children": [{{"$id": "{0} sound", "$components": [{{"$type": "FNSSource", "PlayCue": "{2}"}}]}}]}})",
                       id, x, cue);
}

TEST(FlockSound, OnlyTheNearestSchoolIsHeard) {
    using namespace Interaction;
    ControlRig rig(Listed(
        SchoolWithSound("left", -1, "SE_showroom_bell_low"), SchoolWithSound("right", 2, "SE_showroom_bell_high"),
        R"({"$components": [{"$type": "BoidsManager"}, {"$type": "BoidGroup", "m_boids": ["#left", "#right"]},
                                              {"$type": "BoidSoundSource", "SoundMaxCount": 1}]})"));
    rig.Play("not hears: SE_showroom_bell_high");
    // With the head at x = 1, the right school is 1 away along x and the left one 2, so the high
    // bell wins. At x = 0 the distances are swapped.
    for (const auto [x, cue] : {std::pair(1.0f, "high"), {0, "low"}}) {
        Host::SimulatedHeadset::Current()->head.position.x = x;
        rig.Play(fmt::format("hears: SE_showroom_bell_{}", cue));
    }
    rig.Play("not hears: SE_showroom_bell_high");
}

TEST(FlockSound, ASchoolThatIsSwitchedOffLeavesItsPlaceToTheNextOne) {
    using namespace Interaction;
    ControlRig rig(
        Listed(SchoolWithSound("near", 0, "SE_showroom_bell_low"), SchoolWithSound("far", 4, "SE_showroom_bell_high"),
               R"({"$components": [{"$type": "BoidsManager"}, {"$type": "BoidGroup", "m_boids": ["#near", "#far"]},
                                              {"$type": "BoidSoundSource", "SoundMaxCount": 1}]})"));
    const auto near = Host::SceneObject::FindFirst<BoidSchool>()->Self();
    // The near school goes off, on and off again, so the place must also return to it and be given
    // up a second time.
    for (const auto [isOn, cue] : {std::pair(false, "high"), {true, "low"}, {false, "high"}}) {
        near->SetActive(isOn);
        rig.Play(fmt::format("hears: SE_showroom_bell_{}", cue));
    }
}

TEST(FlockSound, ASceneGivesOneToEachSilentSchoolThatMayHaveIt) {
    using namespace Interaction;
    // With no speed and no spawn radius the boid stays where its school is, so the place of a
    // copied sound can be told by its x.
    const auto school = [](float x, std::string_view field) {
        return fmt::format(R"({{"$position": [{}, 1, 3], "$components": [{{"$type": "BoidSchool",
                                "m_param": {{"Count": 1, "MaxSpeed": 0}}, "m_spawnRadius": 0, {}}}]}})",
                           x, field);
    };
    ControlRig rig(Listed(school(-4, R"("DisableBoidSound": false)"), school(2, R"("DisableBoidSound": true)"),
                          SchoolWithSound("loud", 3, "SE_showroom_bell_high"),
                          R"({"$id": "sea", "$name": "Sea", "$active": false, "$position": [0, 50, 0],
                              "$components": [{"$type": "FNSSource", "PlayCue": "AMB_sea"}]},
                             {"$components": [{"$type": "BoidsManager"}, {"$type": "BoidSoundSource",
                                              "RuntimeApplyToScene": true, "m_soundTemplate": "#sea"}]})"));
    rig.Play("hears: AMB_sea\nnot hears: SE_showroom_bell_high");
    std::vector<float> places;
    // The template is inactive and would be missed without Include.
    for (const auto& sound : Host::SceneObject::FindAll<FNSound::FNSSource>(Host::Inactive::Include)) {
        if (sound->PlayCue == "AMB_sea") {
            places.push_back(std::round(sound->Place()->Position().x));
        }
    }
    std::ranges::sort(places);
    // The copy is at -4. The school at 2 refuses a sound and the one at 3 has its own, so neither
    // gets a copy; 0 is the template itself.
    EXPECT_EQ(places, (std::vector<float>{-4, 0})) << "a copy in the flock, and the template";
}

}  // namespace
}  // namespace Fennic::Solvane::Boids
