// The player's body and his locomotion.
#include "content/Content.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerViewAdjuster.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/player/locomotion/LocomotionController.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

// Keeps the player's own layer out of the masks used by his body, his view and his locomotion, and
// makes sure that a single part moves him. The template does the work for the masks: it takes the
// component's type and the names of its fields. As these names are plain text, a renamed field has
// to be renamed here too.
template <class T>
void RequireMasksWithoutPlayer(Content& content, std::initializer_list<std::string_view> masks) {
    for (const auto& [component, place] : content.All<T>()) {
        for (const std::string_view mask : masks) {
            if (FieldOf<Host::LayerMask>(component, mask) & Host::Layers::Mask({"Player"})) {
                content.Report(place / mask, "The player would be in his own way: list layers, but not \"Player\".");
            }
        }
    }
}

CONTENT_RULE(MasksLeaveThePlayerOut) {
    RequireMasksWithoutPlayer<EntityPlayer>(content, {"m_groundCheckLayerMask"});
    RequireMasksWithoutPlayer<PlayerViewAdjuster>(content, {"m_wallHideLayerMask"});
    RequireMasksWithoutPlayer<LocomotionController>(content, {"m_layerMaskTeleport", "m_overlapCheckLayerMask"});
}

CONTENT_RULE(GravityActsOnceOnThePlayer) {
    for (const auto& [player, place] : content.All<EntityPlayer>()) {
        // A player without a mover passes, and has to be tested first because the field is read
        // through it.
        if (player.CharaMove() && FieldOf<bool>(*player.CharaMove(), "m_useInternalUpdate")) {
            content.Report(place / "m_charaMove", "Locomotion moves him: switch this mover's m_useInternalUpdate off.");
        }
    }
}

}  // namespace
}  // namespace ContentCheck
