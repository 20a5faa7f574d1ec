// The player's avatar and the loading screen: content that loads without complaint, and leaves him without hands or
// with his eyes on the floor.
#include "content/Content.h"
#include "engine/core/data/DataCharacters.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/player/avatar/HandPoseController.h"
#include "engine/scenes/placed/LoadAvatarComponent.h"
#include "engine/state/ParamStoryline.h"
#include "engine/text/loading/DataSequenceLoadingPattern.h"
#include "host/objects/Stage.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

// Inactive objects count too, so a component that is switched off at first still satisfies the
// rule.
bool LoadsAnAvatar(const Tree& tree) {
    return std::ranges::any_of(tree.objects->roots, [](const Host::Transform* root) {
        return !root->Self()->GetAllBelow<LoadAvatarComponent>(Host::Inactive::Include).empty();
    });
}

// There are two ways to the hands. A sequence-based node needs a sequence whose DefaultAvatarIndex
// is the index of a character row with an avatar; other nodes need a LoadAvatarComponent in their
// target scene.
CONTENT_RULE(NodesGiveThePlayerHisHands) {
    std::set<int> avatars;
    for (const auto& [row, place] : content.All<DataCharacters::Param>()) {
        if (!row.RefAvatar.IsEmpty()) {
            avatars.insert(row.Index);
        }
    }
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        if (node.StoryProcessMode == StoryProcessModeType::SequenceBased) {
            const auto sequence = content.Asset<DataSequence>(VelinAddress::GetAddressSequence(node.SequenceIndex));
            // If only row 100 has a RefAvatar, a DefaultAvatarIndex of 0 is reported. A sequence
            // that cannot be found is passed over.
            if (sequence && !avatars.contains(sequence->GeneralOption.DefaultAvatarIndex)) {
                content.Report(content.PlaceOfAsset(*sequence) / "GeneralOption",
                               "A node's sequence needs \"DefaultAvatarIndex\": 100, or the player has no hands.");
            }
            continue;
        }
        for (const Tree& tree : content.Trees()) {
            // A TargetScene that does not exist matches no tree here; ScenesExist reports it.
            if (tree.isScene && tree.name == node.TargetScene && !LoadsAnAvatar(tree)) {
                content.Report(tree.place, "A node's scene needs a LoadAvatarComponent, or the player has no hands.");
            }
        }
    }
}

CONTENT_RULE(AvatarsHaveAnEyeHeight) {
    for (const auto& [row, place] : content.All<DataCharacters::Param>()) {
        // Rows without an avatar need no height.
        if (!row.RefAvatar.IsEmpty() && row.AvatarEyeHeight <= 0) {
            content.Report(place / "AvatarEyeHeight", "Without it, the player's eyes are on the floor.");
        }
    }
}

CONTENT_RULE(AvatarsHaveAllTheirParts) {
    for (const auto& [avatar, place] : content.All<EntityAvatarParent>()) {
        // One report covers whichever of the six references are missing, so an avatar that lacks
        // several is told once.
        if (!avatar.Chest() || !avatar.Arms() || !avatar.HandRight() || !avatar.HandLeft() || !avatar.ArmsAlias() ||
            !FieldOf<Host::Ref<Host::Transform>>(avatar, "_pivotArmTransform")) {
            content.Report(place, "An avatar needs its four parts, _partArmsAlias and _pivotArmTransform.");
        }
    }
}

CONTENT_RULE(HandPosesTurnEveryBone) {
    for (const auto& [hand, place] : content.All<HandPoseController>()) {
        for (const auto& [name, pose] : HostNamesOf(HandPose()).Entries()) {
            // Surplus rotations are allowed: with 20 transforms, 19 rotations are reported and 21
            // pass. The poses come from the names of the enumeration, so a pose that is added
            // there is checked as well.
            if (hand.RotationsOf(static_cast<HandPose>(pose)).size() < hand.HandTransforms.size()) {
                content.Report(place, fmt::format("The pose {} has fewer rotations than there are bones.", name));
            }
        }
    }
}

CONTENT_RULE(LoadingPatternsListEachNodeOnce) {
    for (const auto& [patterns, place] : content.All<Velface::DataSequenceLoadingPattern>()) {
        std::set<int> listed;
        for (const auto& row : patterns.Params()) {
            // The second value of insert is false if the index was there already, so a sequence
            // with three rows is reported twice. The set starts empty for each asset, and two
            // assets may therefore list the same sequence.
            if (!listed.insert(row.SequenceIndex).second) {
                content.Report(place / "_params", fmt::format("The sequence {} is listed twice.", row.SequenceIndex));
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
