/*
 * Applies changes of appearance, name and voice to characters. The render mode is set directly on
 * the renderer addons of the targets, whereas names and voice pivots are stored as overrides in
 * the temporary character states, keyed by primary index.
 */
#include "engine/commands/character/AppearanceCommands.h"

#include "engine/characters/CharacterController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/BaseEntity.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"

namespace Fennic::Velin {

Host::Task<> CommandCharacterChangeMaterial::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    // Both modes are fetched below as AddonRendererHoloComponent. Add a mode here only if that
    // class serves it too.
    const bool glitches = RenderMode == ObjectRenderMode::Holo || RenderMode == ObjectRenderMode::DitherOutlineGlitch;
    for (const auto& look : GetTargetedAddons<BaseEntityAddonRenderer>(processor)) {
        look->ChangeComponent(RenderMode);
        if (glitches && look->CurrentComponentType() == RenderMode) {  // the addon may not offer the mode
            look->GetRendererComponent<AddonRendererHoloComponent>(RenderMode)->SetupGlitchMode(GlitchMode);
        }
    }
    return {};
}

Host::Task<> CommandCharacterChangeName::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    StateTemporaryCharacters& states = VelinManager::Objects()->Characters()->States();
    // Clearing stores -1, the value for the character's own name, and ignores
    // SourceEntityPrimaryIndex.
    states.SetOverrideName(TargetEntityPrimaryIndex, IsClear ? -1 : SourceEntityPrimaryIndex);
    return {};
}

Host::Task<> CommandCharacterChangeVoicePivot::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    StateTemporaryCharacters& states = VelinManager::Objects()->Characters()->States();
    if (IsClear) {
        states.UnsetOverrideVoicePivot(TargetEntityPrimaryIndex);
    } else {
        // Hands over the target description and the processor, not a resolved entity, because the
        // place is looked up later for each line.
        states.SetOverrideVoicePivot(TargetEntityPrimaryIndex, SourceEntity, &processor);
    }
    return {};
}

}  // namespace Fennic::Velin
