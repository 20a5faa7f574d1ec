/*
 * Carries out the commands on plain scene objects. Most take their targets from
 * `BaseCommandGameObject` and work through them in list order; the one for a referenced component
 * finds its object by key instead. Switching, placing and setting parameters finish within the
 * call, while the sequence command is a coroutine that awaits one component after another and
 * carries a result from each to the next.
 */
#include "engine/commands/scene/GameObjectCommands.h"

#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/scenes/wiring/ReferenceResolver.h"
#include "host/animation/states/StateAnimator.h"

#include <optional>

namespace Fennic::Velin {
namespace {

// Takes `object` by value, so that the coroutine owns its reference while it is suspended.
Host::Task<int> PlaySequenceComponentAsync(Host::Ref<Host::SceneObject> object, std::optional<int> input,
                                           bool isParallel, Host::CancellationToken token) {
    const auto component = object->Get<BaseSequenceComponent>();
    if (!component) {
        co_return BaseSequenceComponent::NotPlayed;
    }
    // The test is whether there is an input, not whether it differs from zero: an input of 0 is
    // still passed on. Without one, the overload that takes no input is called.
    co_return co_await (input ? component->PlayByCommandAsync(*input, isParallel, token)
                              : component->PlayByCommandAsync(isParallel, token));
}

}  // namespace

Host::Task<> CommandGameObjectSetActive::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& object : GetTargetedGameObjects(processor)) {
        if (object) {  // the hooks of an earlier one may have destroyed it
            object->SetActive(TargetFlag);
        }
    }
    return {};
}

Host::Task<> CommandGameObjectTransform::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& object : GetTargetedGameObjects(processor)) {
        // World and `Self` need no pivot; the flag tells them apart, with true for the space of
        // the object's own parent.
        if (DestinationEntity.IsWorld() || DestinationEntity.IsSelf()) {
            DestinationCoodinate.ApplyToTransform(*object->Place(), DestinationEntity.IsSelf());
        } else {
            // Looked up anew for each object, with the processor as context for the target.
            const auto pivot = ParamEntityTargetHelper::FindTransform(DestinationEntity, &processor);
            DestinationCoodinate.ApplyToTransform(*object->Place(), pivot);
        }
    }
    return {};
}

Host::Task<> CommandGameObjectAnimatorParameter::PlayAsync(SequenceProcessor& processor,
                                                           Host::CancellationToken /*token*/) {
    for (const auto& object : GetTargetedGameObjects(processor)) {
        const auto animator = object->Get<Host::StateAnimator>();
        if (!animator) {
            break;
        }
        animator->Set(ParameterName, IntValue);
    }
    return {};
}

Host::Task<> CommandGameObjectSequence::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    // Holds the input for the next component and, at the end, the last result. With an input of 5
    // and two components that return 2 and 7, the first plays with 5, the second with 2, and 7 is
    // written to the state. An object without a component puts its -1 into this chain as well.
    std::optional<int> result;
    if (IsChangeInputValue) {
        result = InputOnPlay.GetValue(&processor);
    }
    // Each object is looked up when its turn comes: the sequences before it may have loaded or destroyed it.
    for (int listIndex = 0; listIndex < std::ssize(TargetIndexes); ++listIndex) {
        if (const auto object = GetTargetObjectWithCached(listIndex, processor)) {
            // An entry whose object is missing does not get here, so the value passes unchanged to
            // the next one.
            result = co_await PlaySequenceComponentAsync(object, result, processor.IsMarkedAsPararell(), token);
        }
    }
    if (IsSetResultValueToState) {
        // The 0 is used when no input was set and no targeted object was found.
        TargetToSet.SetValue(&processor, result.value_or(0));
    }
}

Host::Task<> CommandReferencedComponentSetActive::PlayAsync(SequenceProcessor& /*processor*/,
                                                            Host::CancellationToken /*token*/) {
    if (const auto component = Reference::ReferenceResolver::Find(Key)) {
        component->Self()->SetActive(IsActivate);
    }
    return {};
}

}  // namespace Fennic::Velin
