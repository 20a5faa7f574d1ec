/*
 * Starts visual effects on the targeted entities and returns without waiting for them to finish.
 * Each command resolves its targets when it plays, then calls the renderer addon, another addon or
 * the emotion container. Outline and glitch act on the component of the current render mode, so
 * they reach only the mode that is active at that moment.
 */
#include "engine/commands/entity/EffectCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/addons/EntityAddonChildActivator.h"
#include "engine/entities/addons/EntityAddonParticle.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/entities/pictures/EmotionContainer.h"

#include <algorithm>

namespace Fennic::Velin {

// ---- Render modes ----

Host::Task<> CommandEntityChangeOutline::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& look : GetTargetedAddons<BaseEntityAddonRenderer>(processor)) {
        // Null when there is no current component to set; such an entity is left as it is.
        if (auto* const mode = look->CurrentComponent()) {
            mode->SetOutline(OutlineColor, OutlineWidth);
        }
    }
    return {};
}

Host::Task<> CommandEntityChangeGlitch::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        const auto look = entity->GetAddon<BaseEntityAddonRenderer>();
        if (!look) {
            // Leaves the whole loop, not just this turn: if the second of three entities has no
            // renderer addon, the first is set and the third keeps its glitch mode.
            break;
        }
        // The cast yields null both for a missing component and for one of another class. As it
        // would also accept a derived class, the render mode is compared as well.
        auto* const hologram = dynamic_cast<AddonRendererHoloComponent*>(look->CurrentComponent());
        if (hologram && look->CurrentComponentType() == ObjectRenderMode::Holo) {
            hologram->SetupGlitchMode(GlitchMode);
        }
    }
    return {};
}

Host::Task<> CommandEntityTransitionEffect::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& look : GetTargetedAddons<BaseEntityAddonRenderer>(processor)) {
        look->PlayTransitionEffect(TransitionParameter);
    }
    return {};
}

// ---- Icons, children and particles ----

Host::Task<> CommandEntityEmotion::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        // Needs no addon, only the pivot, so every targeted entity gets an icon.
        VelinManager::Objects()->Emotions()->Emit(EmotionName, entity->PivotEmotionPopup(), OffsetEmotionPosition);
    }
    return {};
}

Host::Task<> CommandEntityChildActivator::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    for (const auto& activator : GetTargetedAddons<EntityAddonChildActivator>(processor)) {
        // The lower bound makes each step cover at least one child: 0 and -3 both become 1, while
        // 4 stays 4. The token is handed on because the switching outlasts this method; the other
        // commands here have no use for it, as their work ends with the call.
        activator->ActivateChilds(IsActivate, std::max(ChangeChildCount, 1), WaitDuration, IsRandom, token);
    }
    return {};
}

Host::Task<> CommandEntityPlayParticle::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& particles : GetTargetedAddons<EntityAddonParticle>(processor)) {
        particles->PlayParticle();
    }
    return {};
}

Host::Task<> CommandEntityStopParticle::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& particles : GetTargetedAddons<EntityAddonParticle>(processor)) {
        particles->StopParticle();
    }
    return {};
}

}  // namespace Fennic::Velin
