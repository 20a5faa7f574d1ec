// Characters are rigged as their gaze expects, commands name motions and faces that their targets have, and whoever
// is placed in a scene appears there.
#include "TestContent.h"
#include "content/AddedScenes.h"
#include "content/Numbers.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/characters/data/DataAnimationCharaID.h"
#include "engine/characters/data/DataAnimations.h"
#include "engine/commands/character/ApproachCommands.h"
#include "engine/commands/character/MotionCommands.h"
#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/core/data/DataCharacters.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/scenes/descriptors/BaseEventSceneDescriptor.h"
#include "engine/scenes/placed/LoadCharacterComponent.h"
#include "engine/state/ParamStoryline.h"
#include "host/base/Math.h"
#include "host/picture/visuals/SkinVisual.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

// Equal references collapse in the set: if LookAtDefault and TargetTransform are one object, only
// two points are left and the character is reported. A missing point counts as misplaced.
// Characters without a HeadTransform are passed over, and without a RootBoneTransform the position
// below the bones cannot be tested.
CONTENT_RULE(LookPointsAreThreeObjectsBesideTheBones) {
    for (const auto& [anim, place] : content.All<CharaAnimController>()) {
        const std::unordered_set points{anim.LookAtDefault, anim.TargetTransform, anim.BeforeTransform};
        const auto isMisplaced = [&](const Host::Ref<Host::Transform>& point) {
            return !point || (anim.RootBoneTransform && point->IsBelow(*anim.RootBoneTransform));
        };
        if (anim.HeadTransform && (points.size() < 3 || std::ranges::any_of(points, isMisplaced))) {
            content.Report(place,
                           "LookAtDefault, TargetTransform and BeforeTransform have to be three objects, none "
                           "of them below a bone.");
        }
    }
}

CONTENT_RULE(EyesLookAlongTheirUpAxes) {
    for (const auto& [anim, place] : content.All<CharaAnimController>()) {
        for (const auto& eye : {anim.LeftEye, anim.RightEye}) {
            // The eye's up axis is its line of sight here, not its forward axis. An axis 30
            // degrees off the character's forward direction passes; one that points straight up is
            // 90 degrees off and is reported.
            if (eye && Host::Angle(eye->Up(), anim.Place()->Forward()) > 45) {
                content.Report(place, fmt::format("The up axis of {} has to point ahead.", eye->ObjectName()));
            }
        }
    }
}

CONTENT_RULE(FacesHaveTheirEyelidShapes) {
    for (const auto& [anim, place] : content.All<CharaAnimController>()) {
        const auto mesh = anim.FaceMesh ? anim.FaceMesh->GetMesh() : nullptr;
        // Shapes are counted from 0, so writing number 9 takes ten of them. A character with
        // m_withoutLookAtMorphFlag is exempt, and so is one without a face or mesh.
        if (mesh && mesh->BlendShapes().size() < 10 && !FieldOf<bool>(anim, "m_withoutLookAtMorphFlag")) {
            content.Report(place / "FaceMesh", "A face needs ten blend shapes: the gaze writes 6, 7 and 9.");
        }
    }
}

/// Returns the names of the motions of this kind that a character has: its own, and those that all share.
std::set<std::string> MotionNames(const DataAnimations& animations, int animationId, MotionConst::MotionType type) {
    std::set<std::string> names;
    for (const int owner : {animationId, MotionConst::DEFAULT_CHARA_ID}) {
        if (const auto set = animations.FindCharacterData(owner, type)) {
            // A name counts only in the set of the owner that GetMotionOwnerID gives it. One that
            // belongs to the shared id but is listed only in the character's own set is therefore
            // left out.
            std::ranges::copy_if(
                std::views::keys(set->MotionDictionary()), std::inserter(names, names.end()),
                [&](const auto& name) { return MotionConst::GetMotionOwnerID(animationId, name) == owner; });
        }
    }
    return names;
}

// Checks the commands of one class, which has to offer TargetEntities, MotionType and MotionName.
// For each target the path leads from the character's index to its animation id, and from there to
// the names that MotionNames collects. Without the main database or its animations there is
// nothing to compare with, and the check ends without a report.
template <class Command>
void CheckMotionNames(Content& content) {
    const auto database = content.Asset<DataVelin>(VelinAddress::GetAddressMainDatabase());
    if (!database || !database->RefAnimations) {
        return;
    }
    const auto& ids = database->RefAnimationCharaID;
    for (const auto& [command, place] : content.All<Command>()) {
        for (const ParamEntityTarget& target : command.TargetEntities) {
            // Index 0 is nobody, so there are no motions to look up for it; CommandsActOnSomething
            // reports it when it is the first target.
            if (target.Type != EntityTargetType::Character || target.PrimaryIndex == 0) {
                continue;
            }
            // Without a table of ids, the character's index itself serves as the animation id.
            const int id = ids ? ids->FindCharaID(target.PrimaryIndex) : target.PrimaryIndex;
            const auto known = MotionNames(*database->RefAnimations, id, command.MotionType);
            // This is told even if the command names no motion, since an empty set points to
            // missing data rather than to a misspelt name.
            if (known.empty()) {
                content.Report(place / "MotionName",
                               fmt::format("Character {} has no motions of this kind. Has it a row in the "
                                           "DataAnimationCharaID?",
                                           target.PrimaryIndex));
            } else if (!command.MotionName.empty() && !known.contains(command.MotionName)) {
                content.Report(place / "MotionName", fmt::format("Character {} has no such motion. It has: {}.",
                                                                 target.PrimaryIndex, fmt::join(known, ", ")));
            }
        }
    }
}

CONTENT_RULE(CommandsNameMotionsThatExist) {
    CheckMotionNames<CommandCharacterMotion>(content);
    CheckMotionNames<CommandCharacterExpression>(content);
}

// Looks at the first target only, so a 0 among later targets is not reported. Targets of other
// types may have the index 0.
CONTENT_RULE(CommandsActOnSomething) {
    for (const auto& [command, place] : content.All<BaseCommandEntity>()) {
        const ParamEntityTarget& target = command.GetFirstTarget();
        if (target.Type == EntityTargetType::Character && target.PrimaryIndex == 0) {
            content.Report(place, "It acts on nothing: name its TargetEntities. Characters begin at 1.");
        }
    }
}

CONTENT_RULE(CharactersAreSentToAPosition) {
    for (const auto& [command, place] : content.All<BaseCommandToTarget>()) {
        // The source is asked instead of the loaded command, because what counts is whether the
        // field was written at all, whatever its value.
        if (content.Source(place).contains("DestinationEntities")) {
            content.Report(place / "DestinationEntities", "It has no effect: the goal is always TargePosition.");
        }
    }
}

CONTENT_RULE(PlacedCharactersExist) {
    Numbers characters;
    for (const auto& [row, place] : content.All<DataCharacters::Param>()) {
        characters.Add(row.Index);
    }
    for (const auto& [placeholder, place] : content.All<LoadCharacterComponent>()) {
        if (const int index = placeholder.TargetIndex(); characters.Lack(index)) {
            content.Report(place / "m_targetIndex", fmt::format("There is no character {}.", index));
        }
    }
}

/// The characters that commands of the sequence act on.
std::set<int> TargetsOf(const DataSequence& sequence) {
    std::set<int> characters;
    for (const auto& command : sequence.CommandList().List) {
        // Commands that do not act on entities fail the cast and add nobody.
        if (auto* const acting = dynamic_cast<ICommandEntity*>(command.get())) {
            for (const ParamEntityTarget& target : acting->InterfaceTargetEntities()) {
                if (target.Type == EntityTargetType::Character) {
                    characters.insert(target.PrimaryIndex);
                }
            }
        }
    }
    return characters;
}

/// By scene: the characters whom a command targets, and who are therefore loaded. Others stay away from a scene that a
/// sequence loads, or an event scene adds. Scenes without an entry bring their characters themselves.
std::map<std::string, std::set<int>> LoadedCharacters(const Content& content) {
    // Built in three steps whose order matters. The first enters the scenes that event scenes add,
    // the second fills only those entries, and the third enters the scenes that sequences load. If
    // the third ran before the second, scenes entered only by a sequence would also collect
    // targets from other files.
    std::map<std::string, std::set<int>> loaded;
    ForAll<BaseEventSceneDescriptor>(content, [&](const auto&, const Tree& tree) {
        for (const std::string& scene : WithAddedScenes(content, {tree.name})) {
            if (scene != tree.name) {
                // The bare access creates an empty entry. It marks a scene whose characters depend
                // on commands, even if no command follows; without it,
                // CharactersAreLoadedForTheirScene would pass over the scene.
                loaded[scene];
            }
        }
    });
    const auto scenes = ScenesDuringCommands(content);
    for (const auto& [target, place] : content.All<ParamEntityTarget>()) {
        const auto known = scenes.find(place.file);
        for (const std::string& scene : known != scenes.end() ? known->second : Names()) {
            // The test for an entry keeps the insertion below from creating one. A new entry would
            // turn a scene that brings its own characters into one that depends on commands.
            if (target.Type == EntityTargetType::Character && loaded.contains(scene)) {
                loaded[scene].insert(target.PrimaryIndex);
            }
        }
    }
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        const auto sequence = content.Asset<DataSequence>(VelinAddress::GetAddressSequence(node.SequenceIndex));
        if (node.StoryProcessMode == StoryProcessModeType::SequenceBased && sequence) {
            for (const std::string& scene : sequence->SceneNamesToLoad) {
                // Here a new entry is wanted, even if the sequence targets nobody. If two nodes
                // load the same scene and their sequences target 1 and 2, the scene ends up with
                // both.
                loaded[scene].merge(TargetsOf(*sequence));
            }
        }
    }
    return loaded;
}

// Looks from the placeholder to the commands: whoever is placed in a scene with an entry in
// LoadedCharacters has to be among the characters of that entry.
CONTENT_RULE(CharactersAreLoadedForTheirScene) {
    const auto loaded = LoadedCharacters(content);
    for (const auto& [placeholder, place] : content.All<LoadCharacterComponent>()) {
        for (const Tree& tree : content.Trees()) {
            // Finds the scene whose file holds the placeholder. Other trees, and scenes without an
            // entry, give end() and are not judged.
            const auto characters =
                tree.isScene && tree.place.file == place.file ? loaded.find(tree.name) : loaded.end();
            if (characters != loaded.end() && !characters->second.contains(placeholder.TargetIndex())) {
                content.Report(place, fmt::format("Character {} will not be there: no sequence with this scene has a "
                                                  "command that targets it.",
                                                  placeholder.TargetIndex()));
            }
        }
    }
}

// The counterpart of CharactersAreLoadedForTheirScene: it looks from the commands to the
// placeholders. One scene with a placeholder is enough, as the scenes of an entry can be there
// together. Files without an entry in ScenesDuringCommands are not judged.
CONTENT_RULE(CharactersHaveAPlace) {
    std::map<std::string, std::set<int>> placed;  // by scene
    ForAll<LoadCharacterComponent>(content, [&](const auto& placeholder, const Tree& tree) {
        placed[tree.isScene ? tree.name : ""].insert(placeholder.TargetIndex());
    });
    const auto scenes = ScenesDuringCommands(content);
    std::set<std::pair<std::string, int>> missing;  // told once for each file
    for (const auto& [target, place] : content.All<ParamEntityTarget>()) {
        const auto known = scenes.find(place.file);
        const bool isNamed = target.Type == EntityTargetType::Character && target.PrimaryIndex > 0;  // 0 is nobody
        // The order of the conditions matters. The entry is compared with end() before its scenes
        // are read, and emplace stands last so that only real faults are noted. Its second value
        // is true the first time only: a character without a place whom five commands of a file
        // target is reported once.
        if (isNamed && known != scenes.end() &&
            std::ranges::none_of(known->second,
                                 [&](const auto& scene) { return placed[scene].contains(target.PrimaryIndex); }) &&
            missing.emplace(place.file, target.PrimaryIndex).second) {
            content.Report(place, fmt::format("Character {} has no place: none of the scenes ({}) has a "
                                              "LoadCharacterComponent for him.",
                                              target.PrimaryIndex, fmt::join(known->second, ", ")));
        }
    }
}

// Three characters are placed on the pier, one for each case. Character 1 has a row and a command
// that targets him, character 2 has a row but no command, and character 3 has no row at all. The
// node loads the sequence, and the sequence loads the pier, which gives the scene its entry in
// LoadedCharacters with character 1 alone.
TEST(Content, ReportsCharactersWhoDoNotAppear) {
    const TestContent files{
        {"project.json", R"({"scenes": ["Pier"]})"},
        {"scenes/Pier.json", R"({"$objects": [{"$components": [
            {"$type": "LoadCharacterComponent", "m_targetIndex": 1},
            {"$type": "LoadCharacterComponent", "m_targetIndex": 2},
            {"$type": "LoadCharacterComponent", "m_targetIndex": 3}]}]})"},
        {"catalogue.json", R"([{"address": "People", "file": "people.json", "type": "DataCharacters"},
                               {"address": "Story", "file": "story.json", "type": "DataStoryline"},
                               {"address": "Velin/Sequences/2", "file": "2.json", "type": "DataSequence"}])"},
        {"people.json", R"({"Params": [{"Index": 1}, {"Index": 2}]})"},
        {"story.json", R"({"Params": [{"SequenceIndex": 2, "StoryProcessMode": "SequenceBased"}]})"},
        {"2.json", R"({"SceneNamesToLoad": ["Pier"], "m_commandList": [
            {"$type": "CommandCharacterMotion", "TargetEntities": [{"Type": "Character", "PrimaryIndex": 1}]}]})"},
    };
    // The reports of all rules are joined into one text and searched for fragments, so further
    // reports about such sparse content do not disturb the test.
    const std::string faults = fmt::format("{}", fmt::join(Content(files.Folder()).Faults(), "\n"));
    for (const char* const expected : {"Character 2 will not be there", "no character 3", "needs the label"}) {
        EXPECT_TRUE(faults.contains(expected)) << expected << " is not among:\n" << faults;
    }
    // The counter-check: a targeted character must not be reported, or the rule would also pass
    // this test by reporting everybody.
    EXPECT_FALSE(faults.contains("Character 1 will")) << faults;
}

}  // namespace
}  // namespace ContentCheck
