/*
 * Adds the entity classes, their addons, the picture components and the structs of command
 * parameters to the registry that it is given. The function keeps no state of its own. Each class
 * is a template argument of `Add`, so the headers above supply the definitions, while
 * EntityTypes.h needs just a forward declaration of the registry. A new type of one of these
 * groups needs its include and an entry in the matching line.
 */
#include "engine/entities/EntityTypes.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/characters/PropStateAnimController.h"
#include "engine/entities/BaseEntityPropAnimatable.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/EntityWindow.h"
#include "engine/entities/ParamAnimator.h"
#include "engine/entities/ParamDuration.h"
#include "engine/entities/ParamEntityAction.h"
#include "engine/entities/ParamEntityStateVariableInfo.h"
#include "engine/entities/ParamFadeColor.h"
#include "engine/entities/addons/BaseEntityAddon.h"
#include "engine/entities/addons/EntityAddonActionPartle.h"
#include "engine/entities/addons/EntityAddonActions.h"
#include "engine/entities/addons/EntityAddonBokesphere.h"
#include "engine/entities/addons/EntityAddonChildActivator.h"
#include "engine/entities/addons/EntityAddonInteractable.h"
#include "engine/entities/addons/EntityAddonInteractionResultIndex.h"
#include "engine/entities/addons/EntityAddonLipSync.h"
#include "engine/entities/addons/EntityAddonParticle.h"
#include "engine/entities/addons/EntityAddonProximityHider.h"
#include "engine/entities/addons/EntityAddonSequence.h"
#include "engine/entities/addons/EntityAddonSprite.h"
#include "engine/entities/addons/EntityAddonState.h"
#include "engine/entities/addons/EntityAddonText.h"
#include "engine/entities/addons/EntityAddonTimeline.h"
#include "engine/entities/addons/EntityPropAnimationAddon.h"
#include "engine/entities/pictures/EntitySpeakerFollower.h"
#include "engine/entities/pictures/ObjEmotion.h"
#include "engine/entities/pictures/SpeakerHighlightEffect.h"
#include "engine/entities/pictures/SpriteReplacer.h"
#include "engine/player/interaction/InteractionTrigger.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/text/tables/VelinTextLocalizers.h"
#include "host/animation/states/StateAnimator.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/Sprite.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "platform/media/VideoSceneManager.h"

namespace Fennic::Velin {

void RegisterEntityTypes(Host::TypeRegistry& types) {
    // `EntityProp` and `EntityAnimProp` have no include of their own name above. They come in
    // through the other headers, so removing one that looks unused can break this line.
    types.Add<EntityProp, EntityAnimProp, EntityCharacter, EntityWindow>();
    types.Add<BaseEntityAddon>();
    types.Add<EntityAddonActions, EntityAddonInteractionResultIndex>();
    types.Add<EntityAddonInteractable>();
    types.Add<EntityPropAnimationAddon, EntityAddonTimeline, EntityAddonSequence, EntityAddonActionPartle>();
    types.Add<EntityAddonChildActivator, EntityAddonSprite, EntityAddonLipSync, EntityAddonState>();
    types.Add<EntityAddonParticle, EntityAddonProximityHider, EntityAddonText, EntityAddonBokesphere>();
    types.Add<EntitySpeakerFollower, SpeakerHighlightEffect, ObjEmotion, SpriteReplacer>();
    // These are structs held inside commands, not components, and `HOST_TYPE` gives them `void` as
    // their base. Their definitions also arrive through other headers.
    types.Add<ParamEntityTarget, ParamCoodinate, ParamEntityEasing>();
    // Nested enums, such as `ParamAnimator::ParamType`, have no entry of their own here.
    types.Add<ParamDuration, ParamFadeColor, ParamAnimator, ParamEntityAction, ParamEntityStateVariableInfo>();
}

}  // namespace Fennic::Velin
