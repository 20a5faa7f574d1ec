// What the player sees of his own hands.
#include "app/playthrough/Words.h"
#include "engine/characters/AvatarController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/avatar/HandPoseController.h"

namespace Fennic::Solvane {
namespace {

using Platform::VRDefine::HandType;

/// The hands of the worn avatar that are in sight, by the names that scripts give them.
std::map<std::string, Host::Ref<Velin::EntityAvatarPart>> ShownHands() {
    std::map<std::string, Host::Ref<Velin::EntityAvatarPart>> hands;
    const auto& avatar = Velin::VelinManager::Objects()->Avatars()->CurrentAvatar();
    for (const auto& [name, side] : {std::pair("left", HandType::Left), {"right", HandType::Right}}) {
        // Without a worn avatar, or while this hand is not tracked, `hand` stays null and its name
        // is left out. With no avatar the map is therefore empty.
        const auto hand = avatar && avatar->IsHandTracked(side) ? avatar->GetHand(side) : nullptr;
        if (hand && hand->IsActiveAndEnabled() && hand->IsRendererVisible()) {
            hands.emplace(name, hand);
        }
    }
    return hands;
}

// Starts from the hands in sight, so a hidden or untracked hand yields neither of its names.
Truths SeenHands(Arguments) {
    Truths names;
    for (const auto& [name, hand] : ShownHands()) {
        names.insert(name);
        // The second mesh adds a name and does not replace the plain one: a gloved left hand gives
        // both "left" and "left gloved", so "sees hand: left" holds with either mesh.
        if (hand->MeshMode() == Velin::HandMeshMode::Additional) {
            names.insert(name + " gloved");
        }
    }
    return names;
}

// Gives one pair for each hand in sight, such as "right GrabGun". A hand out of sight has no pair,
// whatever its pose.
Truths Fingers(Arguments) {
    Truths pairs;
    for (const auto& [name, hand] : ShownHands()) {
        pairs.insert(name + " " + Host::EnumText(hand->HandPoseController->StrongestPose()));
    }
    return pairs;
}

}  // namespace

void AddAvatarWords(Words& words) {
    words.AddFinding("sees hand", SeenHands);
    words.AddFinding("fingers", Fingers);
}

}  // namespace Fennic::Solvane
