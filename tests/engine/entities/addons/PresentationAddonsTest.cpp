/*
 * Runs addons that alter how an entity looks or sounds, and checks the result on the scene's own
 * components. They switch children in batches, exchange sprites and texts, play particles, move a
 * mouth with a voice, and fade by the head or follow it. The tests act, let a rig run for some
 * time, and then read back visible state such as active flags, collider size, clip slots or
 * position. Several also check that a reset, a despawn or the addon's end undoes or stops the
 * effect.
 */
#include "engine/characters/CharacterRig.h"
#include "engine/commands/sound/EngineSound.h"
#include "engine/commands/sound/SoundController.h"
#include "engine/entities/EntityRig.h"
#include "engine/entities/addons/EntityAddonBokesphere.h"
#include "engine/entities/addons/EntityAddonChildActivator.h"
#include "engine/entities/addons/EntityAddonLipSync.h"
#include "engine/entities/addons/EntityAddonParticle.h"
#include "engine/entities/addons/EntityAddonProximityHider.h"
#include "engine/entities/addons/EntityAddonSprite.h"
#include "engine/entities/addons/EntityAddonText.h"
#include "engine/player/InteractionRig.h"
#include "engine/text/TextTables.h"
#include "engine/text/tables/ParamText.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/Destruction.h"
#include "host/panel/TextVisual.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/Sprite.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {
namespace {

using Host::SceneObject;

// Builds a prop with six lamps below it. The lamps are in place before the addon is added, and
// their order in `children` is the order of the digits in Lit().
struct ChildRig : EntityRig {
    ChildRig() {
        const auto prop = ShownProp("Lamps");
        for (auto& child : children) {
            child = SceneObject::Create("Lamp", prop->Place());
        }
        activator = prop->Self()->Add<EntityAddonChildActivator>();
    }

    /// "110000": which children are on.
    std::string Lit() const {
        std::string lit;
        for (const auto& child : children) {
            // A destroyed lamp shows as '-'. Its reference has to be tested first, before it is
            // asked whether it is active.
            lit += !child ? '-' : child->IsActiveSelf() ? '1' : '0';
        }
        return lit;
    }

    std::array<Host::Ref<SceneObject>, 6> children;
    Host::Ref<EntityAddonChildActivator> activator;
};

TEST(EntityAddonChildActivator, SwitchesInBatchesUntilItsTokenOrItsEnd) {
    ChildRig rig;
    // With no time between batches all six go off within the call, even one at a time. The next
    // call has a batch size of 0 and must switch nothing, so the lamps stay dark.
    rig.activator->ActivateChilds(false, 1, 0, false);
    rig.activator->ActivateChilds(true, 0, 0.5f, false);
    EXPECT_EQ(rig.Lit(), "000000");

    // The first pair goes on within the call and the others follow half a second apart. Lamp 3 is
    // destroyed before its turn but still takes its place in the second batch, so that step lights
    // only lamp 2 and gives "111-00".
    rig.activator->ActivateChilds(true, 2, 0.5f, false);
    Host::DestroyNow(rig.children[3]);
    for (const char* const lit : {"110-00", "111-00", "111-11"}) {
        EXPECT_EQ(rig.Lit(), lit);
        rig.Run(4);
    }

    Host::CancellationSource stop;
    rig.activator->ActivateChilds(false, 1, 0.5f, false, stop.Token());
    // The first lamp went off within the call, before the token was cancelled. Only the rest of
    // the run is stopped, which leaves "011-11".
    stop.Cancel();
    rig.Run(4);
    EXPECT_EQ(rig.Lit(), "011-11");
    rig.activator->ActivateChilds(false, 2, 0.5f, false);
    // The first batch covers lamps 0 and 1, and 0 was already off, so "001-11" is reached at once.
    // Destroying the addon must keep the later batches from following.
    Host::DestroyNow(rig.activator);
    rig.Run(8);
    EXPECT_EQ(rig.Lit(), "001-11");
    EXPECT_TRUE(rig.log.empty());
}

TEST(EntityAddonChildActivator, SwitchesEachChildOnceInEachRandomRun) {
    ChildRig rig;
    // A fixed seed keeps both orders the same from run to run, so the comparison at the end does
    // not fail by chance.
    Host::Random::Seed(1);
    std::string order[2];
    for (std::string& each : order) {
        rig.activator->ActivateChilds(false, 1, 0.25f, true);
        for (int frame = 0; frame < 14; ++frame) {
            // What was switched off is noted and switched on again.
            for (std::size_t index = 0; index < rig.children.size(); ++index) {
                if (!rig.children[index]->IsActiveSelf()) {
                    each += std::to_string(index);
                    // A lamp left off would be noted again in each later frame. Switched on, it is
                    // noted twice only if the run picks it twice, which the permutation check
                    // refuses.
                    rig.children[index]->SetActive(true);
                }
            }
            rig.Run(1);
        }
        EXPECT_TRUE(std::ranges::is_permutation(each, std::string("012345"))) << each;
    }
    EXPECT_NE(order[0], order[1]);
}

TEST(PresentationAddons, ReturnToTheirSpritesAndTextsAndStopTheirParticlesOnAReset) {
    // The prop carries one sprite with a box collider, and its child a second one with a sphere,
    // so the sprite addon has the indices 0 and 1. The text addon has only index 0, and the text
    // starts from entry 1, "Fish".
    Platform::RigOptions options{.objects = R"(, {"$id": "it", "$components": [
        {"$type": "EntityProp", "m_spawnOnStart": true}, {"$type": "SpriteVisual", "m_sprite": "Small"}, {"$type": "Collider"},
        {"$type": "TextVisual"}, {"$type": "VelinTextLocalizerWindowText", "m_defaultIndex": 1},
        {"$type": "EntityAddonSprite", "m_spriteRenderers": ["#it", "#round"]},
        {"$type": "EntityAddonText", "m_textComponents": ["#it"]}, {"$type": "EntityAddonParticle"}],
        "$children": [{"$id": "round", "$components": [{"$type": "SpriteVisual", "m_sprite": "Small"},
                       {"$type": "Collider", "m_shape": "Sphere"}, {"$type": "Particles"}]}]})"};
    AddAsset(options, "Small", "Sprite", R"({"recipe": "disc", "size": 4})");
    AddAsset(options, "Large", "Sprite", R"({"recipe": "disc", "size": 16})");
    AddTable(options, "Window/English", "DataWindowText",
             R"({"m_index": 1, "m_text": "Fish"}, {"m_index": 2, "m_text": "Moon"})");
    EngineRig rig(options);
    rig.Start();
    PlayerOptions().LanguageText = Language::English;
    const auto prop = SceneObject::FindFirst<EntityProp>();
    const auto sprites = prop->GetAddon<EntityAddonSprite>();
    const auto particles = prop->Self()->GetBelow<Host::Particles>();
    // The sprite is judged by the width of the prop's collider, which must follow it. Sizes 4 and
    // 16 come out as 0.04 and 0.16, a hundred pixels to the unit, and no sprite gives 0.
    const auto looks = [&] {
        return fmt::format("{:.2f} {}", prop->GetAddon<Host::Collider>()->Size().x,
                           prop->GetAddon<Host::TextVisual>()->Text());
    };
    EXPECT_TRUE(rig.WaitFor([&] { return looks() == "0.04 Fish"; })) << looks();

    sprites->SetSprite(0, nullptr);
    EXPECT_EQ(looks(), "0.00 Fish");
    sprites->SetSprite(0, Host::Assets::BuiltIn<Host::Sprite>("Large"));
    prop->GetAddon<EntityAddonText>()->SetTextByIndex(0, 2);
    prop->GetAddon<EntityAddonParticle>()->PlayParticle();
    EXPECT_EQ(looks(), "0.16 Moon");
    EXPECT_TRUE(particles->IsPlaying());
    EXPECT_THROW(sprites->SetSprite(2, nullptr), Host::ArgumentOutOfRangeException);
    EXPECT_THROW(prop->GetAddon<EntityAddonText>()->SetTextByIndex(-1, 2), Host::ArgumentOutOfRangeException);

    // Sprite, text and particles must all be back when the call returns, since no frame runs
    // before the checks.
    prop->ResetToInitial();
    EXPECT_EQ(looks(), "0.04 Fish");
    EXPECT_FALSE(particles->IsPlaying());
}

TEST(EntityAddonLipSync, FollowsAVoiceWithoutRestartingTheBody) {
    // The cue is named "73" after the second number of the text key used below. Its tone lasts two
    // seconds in either language, so it does not run out during the checks.
    Platform::RigOptions options = WithSound({{"voice_test.json", R"({
        "groups": [{"name": "Lines", "cues": [{"name": "73", "tracks": [{"wave": "hum"}]}]}],
        "waves": {"hum": {"ja": {"tone": {"hz": [200], "ms": 2000}}, "en": {"tone": {"hz": [200], "ms": 2000}}}}})"}});
    AddAsset(options, "Talking", "StateChart",
             R"({"layers": [{"name": "Body", "start": "Run", "states": {"Run": "Run"}},
        {"name": "LipSync", "start": "LipSync", "states": {"LipSync": "Calm"}}]})");
    // The chart has no layer "Beak", so the second lip sync addon on this puppet has nowhere to
    // play. The last part of the test relies on that.
    AddAsset(options, "Puppet", "SceneObject", R"({"$id": "it", "$components": [
        {"$type": "EntityProp"}, {"$type": "StateAnimator", "m_chart": "Talking"},
        {"$type": "EntityAddonLipSync", "m_animator": "#it", "m_clipName": "Calm"},
        {"$type": "EntityAddonLipSync", "m_animator": "#it", "m_layerName": "Beak"}],
        "$children": [{"$name": "Motion"}, {"$name": "Face", "$components": [{"$type": "SkinVisual", "m_mesh": "Face"}]}]})");
    CharacterRig rig(options);
    StartSound(rig);
    const Figure puppet = rig.Spawn({}, "Puppet");
    const auto face = puppet.Part("Face")->Self()->Get<Host::SkinVisual>();
    // Reads which clip stands in the "Calm" slot at this moment. Lip sync works by exchanging that
    // clip, so comparing with `original` shows whether one is in place.
    const auto slot = [&] { return puppet.entity->GetAddon<Host::StateAnimator>()->Slots().Clip("Calm"); };
    const auto original = slot();
    const ScenarioTextKey key(7, 73);
    puppet.entity->GetAddon<EntityAddonLipSync>()->PlayLipSync(key);
    EXPECT_EQ(slot(), original) << "the clip is not loaded yet";

    rig.Finish(rig.Animations().LoadLipSyncAsync(key, Language::English));
    rig.Run(3);
    const float bodyTime = puppet.MotionTime();
    rig.Characters().States().SetOverrideVoicePivot(1, {EntityTargetType::Direct, 0, -1, puppet.entity->Place()},
                                                    nullptr);
    // From here the addon itself is not called. Starting the voice, whose pivot was set to the
    // puppet, is what opens the mouth.
    VelinManager::Sound()->PlayVoice(key, {}, 1, false, false);
    rig.Run(0.5);
    EXPECT_NEAR(face->ShapeWeight(face->ShapeIndex("MouthOpen")), 100, 0.1);
    // The body's time has moved on by exactly the half second that was run. Had the exchange of
    // clips restarted the animator, it would have fallen back.
    EXPECT_NEAR(puppet.MotionTime(), bodyTime + 0.5f, 0.01);

    PauseSwitch::Set(true);  // the voice stands still, and goes on where it was
    rig.Run(1);
    PauseSwitch::Set(false);
    rig.Run(0.5);
    // The paused second does not count: half a second before it and half a second after it make 1.
    EXPECT_NEAR(puppet.MotionTime(), bodyTime + 1, 0.02);

    VelinManager::Sound()->StopAllVoice();
    EXPECT_EQ(slot(), original) << "nobody speaks on in silence";
    // The clip is loaded by now, so this puts it in the slot again and gives the reset something
    // to undo.
    puppet.entity->GetAddon<EntityAddonLipSync>()->PlayLipSync(key);

    puppet.entity->ResetToInitial();
    EXPECT_EQ(slot(), original);

    rig.log.clear();
    const auto withoutLayer = puppet.entity->GetAddons<EntityAddonLipSync>()[1];
    withoutLayer->PlayLipSync(key);
    // The missing layer is reported on the first call only, so two calls leave one entry in the
    // log.
    withoutLayer->PlayLipSync(key);
    EXPECT_EQ(rig.log.size(), 1u);
    EXPECT_TRUE(rig.HasLogged("Beak"));
}

TEST(EntityAddonProximityHider, FadesByTheDistanceToTheHead) {
    WalkingRig rig;
    const auto prop = EntityRig::ShownProp("Moon");
    prop->Self()->Add<EntityAddonProximityHider>();
    // Below a quarter of a metre the values lie on (distance - 0.125) / 0.25, held at 0 from
    // below: 0.1875 gives 0.25 and 0.249 gives 0.496. At 0.26 that line would give 0.54, but the
    // prop is shown in full, so the alpha jumps between the last two distances.
    for (const auto [distance, alpha] : {std::pair(0.1f, 0.0f), {0.1875f, 0.25f}, {0.249f, 0.496f}, {0.26f, 1.0f}}) {
        prop->Place()->SetPosition(rig.Eye() + glm::vec3(0, 0, distance));
        rig.Frames(2);
        EXPECT_NEAR(prop->ReactiveDitherAlpha().Value(), alpha, 0.005) << distance;
    }
}

TEST(EntityAddonBokesphere, FollowsTheHeadOnlyWhileSpawned) {
    WalkingRig rig;
    const auto prop = EntityRig::ShownProp("Haze");
    prop->Self()->Add<EntityAddonBokesphere>();
    rig.Frames(1);
    // A copy from before the player moves. After the despawn the prop must still be at this old
    // place, three metres away from where the player has gone.
    const glm::vec3 eye = rig.Eye();
    EXPECT_TRUE(IsNear(prop->Place()->Position(), eye));
    prop->Despawn();
    rig.Player().MoveToPositionRotation({3, 0, 0}, {1, 0, 0, 0});
    rig.Frames(2);
    EXPECT_TRUE(IsNear(prop->Place()->Position(), eye));
}

}  // namespace
}  // namespace Fennic::Velin
