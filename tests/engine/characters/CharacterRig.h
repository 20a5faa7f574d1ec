// A running engine with a small animation database, and a character whose pose shows which motion plays:
//
//     CharacterRig rig;
//     const Figure figure = rig.Spawn();
//     figure.anim->BlendNextMotion(MotionType::Motion, "Bow");
//     rig.Run(1.0);
//     EXPECT_EQ(figure.Motion(), 3);
//
// | animation id | has, beside the motions below               |
// |--------------|---------------------------------------------|
// | 1            | sway, idle and additional clips, four turns |
// | 2            | sway and idle clips, turns of 45 degrees    |
// | 3            | idle and additional clips                   |
// | 4            | sway and additional clips                   |
//
// The motions are Stand 1 (the default), Run 2 (both loop), Bow 3, and on demand Wave 4 and Nod 5; the turns are 11 to
// 14. The characters 1, 2 (permanent) and 3 use this figure with id 1. The lines 71 and 72 of table 7 have lip clips.
#pragma once

#include "engine/EngineRig.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/characters/CharacterAnimationContainer.h"
#include "engine/characters/CharacterController.h"
#include "engine/characters/data/DataAnimationCharaID.h"
#include "engine/core/data/DataVelin.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "host/injection/Installer.h"
#include "host/objects/Clone.h"
#include "host/picture/visuals/SkinVisual.h"

namespace Fennic::Velin {

using MotionType = MotionConst::MotionType;

/// Replaces the pause system.
class PauseSwitch final : public Host::InstallerAsset {
    HOST_TYPE(PauseSwitch, Host::InstallerAsset)
    using PauseData = Solvane::Pause::PauseData;

public:
    // Publishes through the container of the rig that was started last, so a rig has to be running
    // before a test calls this.
    static void Set(bool isPaused, Solvane::Pause::PauseCategory category = Solvane::Pause::PauseCategory::Animator) {
        s_services->Get<Host::MessagePublisher<PauseData>>()->Publish({category, isPaused});
    }

private:
    void InstallBindings() override {
        BindMessages<PauseData>();
        s_services = &Services();
    }

    static inline Host::Ref<Host::Container> s_services;
};

/// The test's view of a character. Values are rounded, to remove the rounding errors of the curves.
struct Figure {
    // Keeps five decimals: 2.000004 becomes 2, so tests can compare with exact numbers.
    static float Rounded(double value) { return static_cast<float>(std::round(value * 1e5) / 1e5); }

    Host::Ref<Host::Transform> Part(std::string_view path) const { return entity->Place()->Child(path); }

    /// The number of the shown motion, which is a mixture during a cross-fade, and its time in seconds.
    float Motion() const { return Rounded(Part("Motion")->LocalPosition().x); }
    // The motion clips move y from 0 to their length at one unit per second, so y is the time. For
    // Bow it goes from 0 to 1, for Stand and Run from 0 to 100.
    float MotionTime() const { return Part("Motion")->LocalPosition().y; }

    /// The weights of the sway, idle and additional layers; 0 for layers that do not exist.
    glm::vec3 Layers() const {
        // Each layer clip holds its part at x = 1 from 0.01 seconds on, so x shows the share with
        // which the layer is mixed in: 0.4 for a weight of 0.4.
        return {Part("Sway")->LocalPosition().x, Part("Idle")->LocalPosition().x,
                Part("Additional")->LocalPosition().x};
    }

    /// The weight of a blend shape, in percent.
    float Shape(std::string_view name) const {
        // Rounds the fraction, not the percentage, which leaves three decimals of the percentage:
        // 50.0004 becomes 50.
        return 100 * Rounded(anim->FaceMesh->ShapeWeight(anim->FaceMesh->ShapeIndex(name)) / 100);
    }

    Host::Ref<BaseEntity> entity;
    Host::Ref<CharaAnimController> anim;  // empty for a prop
};

struct CharacterRig : EngineRig {
    // A power of two, so adding up frames is exact in binary: 16 frames are precisely 0.25
    // seconds, the transition time of the figures.
    static constexpr double FrameTime = 1.0 / 64;

    /// `options` are added to the content of this rig, and their files replace its own.
    explicit CharacterRig(Platform::RigOptions options = {}, bool hasAnimations = true)
        : EngineRig(WithCharacters(std::move(options))) {
        // Done before Start, so that the engine finds the tables from the beginning. With
        // `hasAnimations` off, the clips and sets are still in the content, but the database is
        // not given them here.
        if (const auto database = Host::Assets::BuiltIn<DataVelin>("Main"); hasAnimations) {
            database->RefAnimations = Host::Assets::BuiltIn<DataAnimations>("Animations");
            database->RefAnimationCharaID = Host::Assets::BuiltIn<DataAnimationCharaID>("Ids");
        }
        Start();
        VelinManager::States()->Config()->LanguageText = Language::English;
        VelinManager::States()->Config()->LanguageVoice = Language::English;
        Step();  // lets the voices update their language
        // What the start has logged is dropped, so a test that compares the log sees its own
        // entries alone.
        log.clear();
    }

    static CharacterController& Characters() { return *VelinManager::Objects()->Characters(); }
    static CharacterAnimationContainer& Animations() { return *VelinManager::Objects()->CharacterAnimations(); }

    void Step(int frames = 1) { world.Run(frames, FrameTime); }
    // Rounds up to whole frames: 0.1 seconds are 6.4 frames, so 7 are run, which is a little over
    // 0.109 seconds.
    void Run(double seconds) { Step(static_cast<int>(std::ceil(seconds / FrameTime))); }

    /// Creates a figure that is not in the character registry, or a prop with the address "Prop1" to "Prop4". Applies
    /// `change` to its controller.
    Figure Spawn(const std::function<void(CharaAnimController&)>& change = {}, const std::string& address = "Figure") {
        const auto entity = Host::Clone(Host::Assets::BuiltIn<BaseEntity>(address));
        const auto anim = entity->GetAddon<CharaAnimController>();
        // The controller is changed before it is initialised, and both happen before Show spawns
        // the entity. For a prop `change` must stay empty, as a prop has no CharaAnimController to
        // hand over.
        if (change) {
            change(*anim);
            anim->InitialiedCharaAnimcontroller();
        }
        return Show(entity);
    }

    /// Loads a character from the registry.
    Figure Load(int index) { return Show(Finish(Characters().GetOrLoadCharacterAsync(index))); }

    /// Requests a preload of exactly this set.
    Host::Task<> RequestAsync(const std::shared_ptr<PreloadSet>& set) {
        // The set is registered just for the length of this call. The request has taken it in by
        // the time it returns, and disposing of the registration keeps the set out of the next
        // request, which therefore asks for its own set alone.
        const auto registration = VelinManager::Preloads()->RegisterPreload(set, VelinManager::Preloads());
        auto request = VelinManager::Preloads()->RequestPreloadAsync({});
        registration->Dispose();
        return request;
    }

private:
    Figure Show(const Host::Ref<BaseEntity>& entity) {
        // Tests read the pose right after Spawn or Load, so three frames pass here for the entity
        // to spawn and its animator to write a first pose.
        entity->SetInitialSpawnFlag(true, true);
        Step(3);
        return {entity, entity->GetAddon<CharaAnimController>()};
    }

    static void Add(Platform::RigOptions& options, const std::string& address, const char* type, std::string text) {
        // Put in front of the files that the test has passed, because a later file of the same
        // name wins. Appended, the rig's content would replace the test's.
        options.files.emplace(options.files.begin(), address + ".json", std::move(text));
        // The text continues a list, hence the leading comma. Set1 becomes an entry with the
        // address Set1 and the file Set1.json; an address with slashes gives a path.
        options.catalogue += fmt::format(R"(, {{"address": "{0}", "file": "{0}.json", "type": "{1}"}})", address, type);
    }

    static void AddClips(Platform::RigOptions& options) {
        const auto clip = [&](const std::string& address, const std::string& track, bool loops = false) {
            Add(options, address, "MotionClip", fmt::format(R"({{"loop": {}, "tracks": [{{{}}}]}})", loops, track));
        };
        for (const auto& [name, number] : std::map<std::string, int>{{"Stand", 1},
                                                                     {"Run", 2},
                                                                     {"Bow", 3},
                                                                     {"Wave", 4},
                                                                     {"Nod", 5},
                                                                     {"L45", 11},
                                                                     {"R45", 12},
                                                                     {"L90", 13},
                                                                     {"R90", 14}}) {
            // x stays at the number of the motion while y climbs with the time: the keys of Bow
            // are [0, [3, 0, 0]] and [1, [3, 1, 0]]. Halfway through a cross-fade from Stand to
            // Bow, x is an even mixture of 1 and 3, which is 2.
            clip(name,
                 fmt::format(R"("of": "Motion", "move": [[0, [{0}, 0, 0]], [{1}, [{0}, {1}, 0]]])", number,
                             number <= 2 ? 100 : 1),
                 number <= 2);
        }
        for (const std::string layer : {"Sway", "Idle", "Additional"}) {
            clip(layer, fmt::format(R"("of": "{}", "move": [[0, [0, 0, 0]], [0.01, [1, 0, 0]]])", layer));
        }
        clip("Calm", R"("of": "Face", "shape": "Smile", "keys": [[0, 0]])");
        clip("Smile", R"("of": "Face", "shape": "Smile", "keys": [[0, 80], [50, 80], [60, 100]])", true);
        clip("Lids", R"("of": "Face", "shape": "Blink", "keys": [[0, 100]])");
        clip("Brows", R"("of": "Face", "shape": "Brows", "keys": [[0, 0], [0.01, 100]])");
        for (const auto& [address, percent] : {std::pair("English/71", 50), {"English/72", 60}, {"Japanese/72", 70}}) {
            // Each clip opens the mouth to another width, so MouthOpen tells which one plays: 60
            // is the English clip of 72 and 70 the Japanese one. The mouth is closed again after
            // 2.1 seconds.
            clip(fmt::format("Velin/LipSync/{}", address),
                 fmt::format(R"("of": "Face", "shape": "MouthOpen", "keys": [[0, 0], [0.1, {0}], [2, {0}], [2.1, 0]])",
                             percent));
        }
    }

    static void AddSets(Platform::RigOptions& options) {
        const std::string sway = R"("_swayMotionName": "Sway", )";
        const std::string idle = R"("_idleMotionName": "Idle", )";
        const std::string additional = R"("_additionalMotionName": "Additional", )";
        const std::string turns45 = R"("_leftTurn45MotionName": "L45", "_rightTurn45MotionName": "R45", )";
        const std::string turns90 = R"("_leftTurn90MotionName": "L90", "_rightTurn90MotionName": "R90", )";
        // Wave and Nod are loaded on demand, one by path and the other by reference. Lost and Gone
        // point to an address that no asset has, again one in each way: loading Lost is logged as
        // a failure, while Gone is passed over quietly.
        std::string motions = R"({"AnimName": "Wave", "AnimClipPath": "Wave"}, {"AnimName": "Nod", "RefClip": "Nod"},
                                 {"AnimName": "Lost", "AnimClipPath": "Nowhere"}, {"AnimName": "Gone", "RefClip": "Nowhere"})";
        for (const char* name : {"Stand", "Run", "Bow", "Sway", "Idle", "Additional", "L45", "R45", "L90", "R90"}) {
            motions += fmt::format(R"(, {{"AnimName": "{0}", "AnimClip": "{0}"}})", name);
        }
        // The place in this list is the animation id: the second entry becomes Set2, with sway,
        // idle and the turns of 45 degrees. The motions are the same for all four, so the roles
        // alone make the difference.
        for (int id = 1; const std::string& roles : {sway + idle + additional + turns45 + turns90,
                                                     sway + idle + turns45, idle + additional, sway + additional}) {
            Add(options, fmt::format("Set{}", id), "DataCharacterMotions",
                fmt::format(R"({{"_charaID": {}, "_defaultMotionName": "Stand", {}"MotionList": [{}]}})", id, roles,
                            motions));
            ++id;
        }
        // DefaultStare shows the same clip as DefaultCalm; beside the name, the blink flag is what
        // sets it apart.
        Add(options, "Faces", "DataCharacterMotions", R"({
            "_charaID": -1, "_motionType": "Facial", "_defaultMotionName": "DefaultCalm", "MotionList": [
                {"AnimName": "DefaultCalm", "AnimClip": "Calm"}, {"AnimName": "DefaultSmile", "AnimClip": "Smile"},
                {"AnimName": "DefaultStare", "AnimClip": "Calm", "FlagLimitationBlink": true}]})");
        Add(options, "Animations", "DataAnimations", R"({"_summryList": ["Set1", "Set2", "Set3", "Set4", "Faces"],
                                                         "_baseBlinkClip": "Lids", "_baseBlinkEyeBrowsClip": "Brows"})");
        // Id 3 has two rows, of which the first counts, so it becomes 1 and not 4. An id without a
        // row stays as it is.
        Add(options, "Ids", "DataAnimationCharaID", R"({"m_charaIDConvertList": [
            {"ConvertFrom": 2, "ConvertTo": 1}, {"ConvertFrom": 3, "ConvertTo": 1}, {"ConvertFrom": 3, "ConvertTo": 4}]})");
    }

    static void AddTemplates(Platform::RigOptions& options) {
        // The order matters: the shapes called 4, 5 and 8 fill the places that their names give,
        // counted from 0, which puts LidsUp at 6, LeftLidDown at 7 and RightLidDown at 9. Removing
        // one would move those behind it.
        Add(options, "Face", "Mesh", R"({"shapes": [{"shape": "box"}], "blendShapes": {
            "MouthOpen": {}, "Smile": {}, "Blink": {}, "Brows": {}, "4": {}, "5": {},
            "LidsUp": {}, "LeftLidDown": {}, "8": {}, "RightLidDown": {}}})");
        // The parts that the clips move and Figure reads. Their names must match the "of" of the
        // tracks.
        const std::string gauges =
            R"({"$name": "Motion"}, {"$name": "Sway"}, {"$name": "Idle"}, {"$name": "Additional"})";
        // The voice pivot is the head and the head pivot is the neck, so a test can tell which of
        // the two has been found. Each "#" name refers to the "$id" of an object in this same
        // text.
        Add(options, "Figure", "SceneObject",
            R"({"$id": "self", "$components": [
            {"$type": "EntityCharacter", "_charaAnimController": "#self", "m_pivotVoice": "#head", "m_pivotHead": "#neck"},
            {"$type": "StateAnimator"},
            {"$type": "CharaAnimController", "CharaId": 1, "CharaAnimator": "#self", "FaceMesh": "#face",
             "m_transitionTime": 0.25, "m_isLoadAdditionalMotion": true, "BaseTransform": "#self",
             "BodyTransform": "#body", "NeckTransform": "#neck", "HeadTransform": "#head", "LeftEye": "#left",
             "RightEye": "#right", "LookAtDefault": "#ahead", "TargetTransform": "#point", "BeforeTransform": "#before"}],
            "$children": [)" +
                gauges + R"(, {"$id": "ahead", "$position": [0, 1, 5]}, {"$id": "point"}, {"$id": "before"},
                {"$name": "Face", "$id": "face", "$components": [{"$type": "SkinVisual", "m_mesh": "Face"}]},
                {"$id": "body", "$position": [0, 1, 0], "$children": [{"$id": "neck", "$children": [{"$id": "head",
                    "$children": [{"$id": "left", "$rotation": [90, 0, 0]}, {"$id": "right", "$rotation": [90, 0, 0]}]}]}]}]})");
        // A prop has no CharaAnimController, so `anim` of its Figure is empty. The number is the
        // animation id too: Prop3 uses the motions of Set3.
        for (int id = 1; id <= 4; ++id) {
            Add(options, fmt::format("Prop{}", id), "SceneObject",
                fmt::format(R"({{"$id": "self", "$components": [
                {{"$type": "EntityAnimProp", "m_propAnimController": "#self"}}, {{"$type": "StateAnimator"}},
                {{"$type": "PropStateAnimController", "m_charaId": {}, "m_propAnimator": "#self", "m_transitionTime": 0.25,
                  "m_isLoadIdleMotion": true, "m_isLoadAdditionalMotion": true}}], "$children": [{}]}})",
                            id, gauges));
        }
    }

    // Static, as it runs before the base class is constructed and no member exists yet.
    static Platform::RigOptions WithCharacters(Platform::RigOptions options) {
        AddClips(options);
        AddSets(options);
        AddTemplates(options);
        Add(options, "Velin/Text/Scenario/7/English", "DataScenarioText",
            R"({"Params": [{"m_index": 71, "m_targetCharacter": 1}, {"m_index": 72, "m_targetCharacter": 2}]})");
        options.files.emplace(options.files.begin(), "engine/characters.json", R"({"Params": [
            {"Index": 1, "RefCharacter": "Figure", "DisplayNames": {"_translations": ["一", "One"]},
             "IsApplyColorName": true, "ColorName": "#FF0000"},
            {"Index": 2, "RefCharacter": "Figure", "DisplayNames": {"_translations": ["二", "Two"]},
             "IsPernament": true, "LipsyncLanguage": "Japanese"},
            {"Index": 3, "RefCharacter": "Figure"}, {"Index": 4, "VoiceSourceOverride": 2}]})");
        // The pause switch needs all three steps: the asset, its name among the installers so that
        // its bindings are installed, and the registered type, from which the asset is created.
        Add(options, "Pause", "PauseSwitch", "{}");
        options.installers += R"(, "Pause")";
        options.types.push_back([](Host::TypeRegistry& types) { types.Add<PauseSwitch>(); });
        return options;
    }
};

}  // namespace Fennic::Velin
