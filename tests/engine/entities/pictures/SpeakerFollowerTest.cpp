/*
 * Shows lines of text and checks where the highlight of the speaker then plays. A line names its
 * speaker, the follower moves to the place that stands for that speaker, and the chosen effect
 * plays there. An effect must be preloaded and then chosen before a line can show it. The effect
 * and the follower are reused from line to line, so what is read after each line is which
 * particles are alive and where.
 */
#include "engine/characters/CharacterController.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/LookRig.h"
#include "engine/entities/loading/NonEntityContainerAddressableAssets.h"
#include "engine/entities/pictures/EntitySpeakerFollower.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/text/tables/ParamText.h"
#include "engine/text/windows/TextMessageController.h"
#include "host/picture/particles/Particles.h"

namespace Fennic::Velin {
namespace {

/// The characters 1 and 2 stand at x = 1 and 2. The effects "Ring" and "Halo" are preloaded.
struct Talk : LookRig {
    Talk()
        : LookRig({{"Character", "SceneObject", R"({"$components": [{"$type": "EntityCharacter"}]})"},
                   {"Chat", "SceneObject", R"({"$components": [{"$type": "SequenceComponentEmbed"}]})"},
                   Effect("Ring"),
                   Effect("Halo"),
                   {"SpeakerFollower", "SceneObject", R"({"$id": "it", "$components": [
                        {"$type": "EntitySpeakerFollower", "m_highlight": "#it"}, {"$type": "SpeakerHighlightEffect"}]})"}}) {
        Finish(objects.Effects()->PreloadAsync({"Ring", "Halo"}, VelinAddress::GetAddressEffects));
        for (const int index : {1, 2}) {
            const auto character = Finish(objects.Characters()->GetOrLoadCharacterAsync(index));
            // Each character stands at the x of its own index, so the position read back tells
            // which speaker the effect went to.
            character->Place()->SetPosition({index, 0, 0});
            character->Spawn();
        }
        Run(2);
    }

    /// Shows a line of that speaker, and returns which effects then play, and where: "Ring at 1".
    std::string Say(int speaker) {
        // The line goes through the text controller as in play, and one frame lets the follower
        // react. Effects stay in existence while they are silent, so living particles are counted
        // and not objects.
        const auto line = std::make_shared<ParamTextScenario>();
        line->SetTargetCharacter(speaker);
        VelinManager::TextMessage()->RequestTextByData({nullptr, line});
        Run();
        std::string shown;
        for (const auto& particles : Host::SceneObject::FindAll<Host::Particles>()) {
            if (particles->AliveCount() > 0) {
                shown += fmt::format("{} at {}", particles->ObjectName(), particles->Place()->Position().x);
            }
        }
        return shown;
    }

    // The particles do not play when enabled, so living ones prove that the highlight was started.
    // They sit in a child that bears the effect's name, which is the name that Say reports.
    static Asset Effect(const std::string& name) {
        return {"Velin/Effects/" + name, "SceneObject", R"({"$children": [{"$name": ")" + name + R"(",
                    "$components": [{"$type": "Particles", "m_playsOnEnable": false}]}]})"};
    }

    // The constructor's body and the follower below both use this reference, so it has to be
    // declared before the follower.
    VelinObjectController& objects = *VelinManager::Objects();
    const Host::Ref<EntitySpeakerFollower> follower = objects.SpeakerFollower();
};

TEST(SpeakerHighlight, IsSeenAtEachSpeakerInTurn) {
    Talk talk;
    EXPECT_EQ(talk.Say(1), "");
    talk.follower->PlayHighlight("Ring");
    EXPECT_EQ(talk.Say(1), "Ring at 1");
    EXPECT_EQ(talk.Say(2), "Ring at 2");
    // None of these numbers has a character, so the effect must stop and not stay at the last
    // speaker.
    for (const int nobody : {-1, 0, 77}) {
        EXPECT_EQ(talk.Say(nobody), "") << nobody;
    }
    talk.follower->PlayHighlight("Halo");
    EXPECT_EQ(talk.Say(1), "Halo at 1");

    // In a hard skip the highlight does not follow the new line and stays at character 1.
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
    EXPECT_EQ(talk.Say(2), "Halo at 1");
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::Normal);

    StateTemporaryCharacters& states = talk.objects.Characters()->States();
    // The override moves the voice of character 1 to character 2, and the highlight goes with it.
    // With the player as its target there is no place to show it.
    states.SetOverrideVoicePivot(1, {EntityTargetType::Character, 2}, nullptr);
    EXPECT_EQ(talk.Say(1), "Halo at 2");
    states.SetOverrideVoicePivot(1, {EntityTargetType::Player}, nullptr);
    EXPECT_EQ(talk.Say(1), "");

    talk.follower->PlayHighlight("Unknown");
    EXPECT_EQ(talk.Say(2), "");
    EXPECT_TRUE(talk.log.empty());
}

TEST(SpeakerHighlight, IsParkedAndOutlivesItsSpeakerAndTheScene) {
    // The change of scene and the sequence have to silence the highlight by themselves. Only the
    // last case stops it by hand, before its speaker is disposed of.
    const std::pair<std::string, void (*)(Talk&)> endings[] = {
        {"scene", [](Talk& talk) { talk.Finish(VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync("Title", {})); }},
        {"sequence", [](Talk& talk) { talk.Finish(talk.Make<BaseSequenceComponent>("Chat")->PlayAsync()); }},
        {"speaker", [](Talk& talk) {
             talk.follower->StopHighlight();
             talk.objects.GetCharacter(1)->Dispose();
         }}};
    for (const auto& [name, end] : endings) {
        SCOPED_TRACE(name);
        Talk talk;
        talk.follower->PlayHighlight("Ring");
        talk.Say(1);
        end(talk);
        talk.objects.GetCharacter(2)->Spawn();
        talk.Run(2);
        EXPECT_EQ(talk.Say(2), "");

        const auto ring = talk.objects.Effects()->GetInstantiatedAsset("Ring");
        // Both objects must still exist, with the follower free of a parent and neither of them in
        // a scene. Otherwise they would be destroyed together with a speaker or a scene.
        ASSERT_TRUE(talk.follower && ring);
        EXPECT_FALSE(talk.follower->Place()->Parent());
        EXPECT_FALSE(talk.follower->Self()->InScene().IsValid() || ring->InScene().IsValid());
        // The parked effect must be usable again. Only its name is compared, so the check does not
        // depend on where character 2 stands by then.
        talk.follower->PlayHighlight("Ring");
        EXPECT_TRUE(talk.Say(2).starts_with("Ring at "));
    }
}

}  // namespace
}  // namespace Fennic::Velin
