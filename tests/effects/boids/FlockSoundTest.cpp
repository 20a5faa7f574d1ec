#include "game/interaction/ControlRig.h"

namespace Fennic::Solvane::Boids {
namespace {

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
    for (const auto [x, cue] : {std::pair(1.0f, "high"), {0, "low"}}) {
        Host::SimulatedHeadset::Current()->head.position.x = x;
        rig.Play(fmt::format("hears: SE_showroom_bell_{}", cue));
    }
    rig.Play("not hears: SE_showroom_bell_high");
}

}  // namespace
}  // namespace Fennic::Solvane::Boids
