/*
 * Checks how sound effects get their player, fade, start time and place. The tests send requests
 * to the effect manager, then ask which player was used last or measure the pitch and loudness of
 * what sounds. Different cues have different pitches, so the measured frequency tells which sound,
 * or which part of it, is heard.
 */
#include "host/base/Math.h"
#include "sound/library/SoundWorld.h"

#include <gtest/gtest.h>

namespace FNSound {
namespace {

void ExpectNear(const glm::vec3& place, const glm::vec3& expected) {
    // Compares by distance, since rotated positions carry rounding errors, and prints the actual
    // place on failure.
    EXPECT_LT(glm::distance(place, expected), 1e-4f) << place.x << " " << place.y << " " << place.z;
}

struct EffectTest : testing::Test {
    /// Starts a loop on the player of this id, and tells which one it is.
    int PlayerFor(int playerId) {
        effects->PlayCore({}, "Loop", {}, {}, playerId);
        return effects->CurrentFNSound3D()->PlayerId();
    }

    void StartFade(const char* cue, int playerId, float seconds, float value = 1, bool monophonic = false) {
        effects->Start2D(cue, playerId, seconds, FadeType::Volume, value, true, 0, monophonic);
    }

    SoundWorld sound;
    // Has to stay below the sound world: members are initialised in this order, and the manager is
    // fetched from the world built just before.
    Host::Ref<SEManager> effects = SoundManager::SE();
};

TEST_F(EffectTest, PlayersAreChosenById) {
    std::vector<int> players;
    for (int i = 0; i < 7; ++i) {
        players.push_back(PlayerFor(SEManager::PLAYER_ID_DYNAMIC));
    }
    // The search begins at 1 and comes to 0 last. Players 8 and 9 are not handed out here; they
    // are reached through their own constants.
    EXPECT_EQ(players, (std::vector{1, 2, 3, 4, 5, 6, 0}));
    EXPECT_EQ(effects->GetUsablePlayerId(), -1);
    EXPECT_EQ(PlayerFor(SEManager::PLAYER_ID_DYNAMIC), 2) << "all are busy";
    EXPECT_EQ(PlayerFor(SEManager::PLAYER_ID_SASFootSteps), 9);
    EXPECT_EQ(PlayerFor(SEManager::PLAYER_ID_SYSTEM), 8);
    // The plain number 9 is not the id of the foot steps; it lands on one of the seven shared
    // players.
    EXPECT_EQ(PlayerFor(9), 2);
    EXPECT_FALSE(effects->PlayCore({}, "Loop", {}, {}, -4));
    effects->FNSound3DList()[5]->StopWithoutReleaseTime();
    EXPECT_EQ(effects->GetUsablePlayerId(), 5);
    EXPECT_EQ(PlayerFor(SEManager::PLAYER_ID_DYNAMIC), 5);
}

TEST_F(EffectTest, WhileAllAreBusyNoLoopIsMoved) {
    for (int player = 0; player < 7; ++player) {
        effects->PlayCore({}, player == 4 ? "Short" : "Loop", glm::vec3(player, 0, 2), {}, player);
    }
    effects->PlayCore({}, "TwoTones", glm::vec3(0, 0, 9), {}, SEManager::PLAYER_ID_DYNAMIC);
    EXPECT_EQ(effects->CurrentFNSound3D()->PlayerId(), 4) << "beside the other that ends by itself";
    // This puts a short sound over the loop on player 5. The next dynamic request must still
    // prefer player 4, where no loop would be moved to the new position.
    effects->PlayCore({}, "Short", glm::vec3(0, 0, 9), {}, 5);
    effects->PlayCore({}, "Short", glm::vec3(0, 0, 9), {}, SEManager::PLAYER_ID_DYNAMIC);
    EXPECT_EQ(effects->CurrentFNSound3D()->PlayerId(), 4) << "a loop is still there under a short sound";
}

TEST_F(EffectTest, OneThatPlaysAlreadyIsOnlyFaded) {
    StartFade("Loop", 3, 0);
    EXPECT_NEAR(sound.Loudness(), 0.25, 0.0025);
    // The monophonic request finds the cue on its player and takes it from 0.25 to half of that,
    // 0.125, without starting another.
    StartFade("Loop", 3, 0.2f, 0.5f, true);
    sound.Run(0.2);
    EXPECT_NEAR(sound.Loudness(), 0.125, 0.00125) << "a second one would be louder";
    EXPECT_FALSE(effects->StartFade("Loop", {}, {}, 4, 0, FadeType::Volume, 1, false, 0, true)) << "another player";
    // With -1 the playing cue is found whatever its player, whereas naming player 4 above was
    // refused.
    EXPECT_TRUE(effects->StartFade("Loop", {}, {}, -1, 0, FadeType::Volume, 0, false, 0, true));
    EXPECT_EQ(sound.Loudness(), 0);
}

TEST_F(EffectTest, AfterAFadeOutTheNextOneIsHeard) {
    StartFade("Loop", 3, 0);
    sound.Run(0.1);
    effects->Stop(3, 0.1f, FadeType::Volume);
    sound.Run(0.2);
    EXPECT_FALSE(effects->CurrentFNSound3D()->IsPlaying());
    StartFade("Short", 3, 2);
    EXPECT_NEAR(sound.Heard(), 800, 8) << "too short to fade in";
    effects->Stop();

    StartFade("Loop", 3, 0);
    effects->Stop(3, 0.2f, FadeType::Volume);
    sound.Run(0.1);
    // The fade-out has 0.1 seconds left here. Running 0.2 goes past its end, so a leftover fade
    // would have silenced the new sound.
    StartFade("Short", 3, -1);
    sound.Run(0.2);
    EXPECT_NEAR(sound.Heard(), 800, 8) << "the old fade-out does not cut it";
}

TEST_F(EffectTest, AStartTimeCountsForOneRequest) {
    // The cue sounds at 800 hertz from its beginning and at 900 from 500 milliseconds on, so the
    // pitch shows where it started.
    effects->SetTime(3, 500);
    StartFade("TwoTones", 3, 0);
    EXPECT_NEAR(sound.Heard(), 900, 9);
    effects->SetTime(3, 500);
    // The cue is still playing, so this request merely fades it, yet it uses up the start time:
    // the next real start is at 800 again.
    StartFade("TwoTones", 3, 0, 1, true);
    effects->StopWithoutReleaseTime(3);
    StartFade("TwoTones", 3, 0);
    EXPECT_NEAR(sound.Heard(), 800, 8);
    effects->StopWithoutReleaseTime(3);
    effects->SetTime(3, 500);
    StartFade("Unknown", 3, 0);
    StartFade("TwoTones", 3, 0);
    EXPECT_NEAR(sound.Heard(), 800, 8) << "it went with the request that was refused";
}

TEST_F(EffectTest, SoundsAreSetAroundTheHead) {
    sound.listener->Place()->SetPose({{1, 2, 3}, glm::angleAxis(glm::radians(90.0f), Host::Axis::Up)});
    const auto placeOf = [&](bool (SEManager::*play)(const std::string&, int, float, FadeType, float, bool, float)) {
        EXPECT_TRUE(((*effects).*play)("Loop", 0, 0, FadeType::Volume, 1, true, 0));
        return effects->CurrentFNSound3D()->Place()->Position() - glm::vec3(1, 2, 3);
    };
    // The offsets turn with the head. A quarter turn about the up axis takes (x, y, z) to (z, y,
    // -x), so (0.15, 0.9, 3) in the head's own frame becomes (3, 0.9, -0.15) here.
    ExpectNear(placeOf(&SEManager::PlayUp3DPos), {3, 0.9f, -0.15f});
    ExpectNear(placeOf(&SEManager::PlayAmbient3DPos), {-5, -0.5f, 0.15f});
    ExpectNear(placeOf(&SEManager::PlayFoot3DPos), {0, -1.5f, -0.15f});
    Host::DestroyNow(sound.listener);
    // Without a listener there is no head to place the sound around, and the request is refused.
    EXPECT_FALSE(effects->PlayUp3DPos("Loop", 0, 0, FadeType::Volume, 1, true, 0));
}

TEST_F(EffectTest, SoundsFollowTheirObjectOrTheHead) {
    const auto thing = Host::SceneObject::Create("Thing");
    const auto playedAt = [&](const glm::vec3& position) {
        thing->Place()->SetPosition(position);
        effects->Play3D("Loop", thing->Place());
        sound.Run(0.04);
        return effects->CurrentFNSound3D()->Place()->Position();
    };
    ExpectNear(playedAt({0, 0, 0.3f}), {0, 0, 0.3f});
    // Moved while the sound plays: one frame later the sound has to be at the new place.
    thing->Place()->SetPosition({0, 0, 5});
    sound.Run(0.02);
    ExpectNear(effects->CurrentFNSound3D()->Place()->Position(), {0, 0, 5});
    ExpectNear(playedAt({0.1f, 0, 0}), {0, 0, 0.125f});  // so near is the head
}

}  // namespace
}  // namespace FNSound
