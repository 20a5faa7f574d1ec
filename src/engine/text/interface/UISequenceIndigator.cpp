/*
 * Both indicators subscribe to the forward mode of the sequence controller, but one shows a state
 * and the other reacts to transitions. The first derives the visibility of its two objects from
 * the current mode alone. The second remembers the previous mode, so that its animator gets a
 * trigger only when something changes.
 */
#include "engine/text/interface/UISequenceIndigator.h"

#include "engine/core/hub/VelinManager.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Velin {
namespace {

bool IsHandsFree(PlayerForwardType mode) {
    return mode == PlayerForwardType::Auto || mode == PlayerForwardType::FastForward;
}

}  // namespace

void UISequenceIndigator::OnParentStart() {
    // Sets a known state first, whatever the authored state of the two objects.
    Show(PlayerForwardType::Normal);
    VelinManager::Sequence()
        ->ForwardModeChangedAsObservable()
        .Subscribe([this](PlayerForwardType mode) { Show(mode); })
        .AddTo(this);
}

void UISequenceIndigator::Show(PlayerForwardType mode) const {
    _contentOnAutoProgress->SetActive(mode == PlayerForwardType::Auto);
    _contentOnFastforward->SetActive(mode == PlayerForwardType::FastForward);
}

void UISequenceAutoModeIndigator::OnStarted() {
    // `Sequence()` is used only after the engine reports that it is initialised.
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { FollowForwardMode(); }).AddTo(this);
}

void UISequenceAutoModeIndigator::FollowForwardMode() {
    VelinManager::Sequence()
        ->ForwardModeChangedAsObservable()
        .Subscribe([this](PlayerForwardType mode) { OnForwardModeChanged(mode); })
        .AddTo(this);
}

void UISequenceAutoModeIndigator::OnForwardModeChanged(PlayerForwardType mode) {
    // Stored on each call, also when no trigger fires. Normal, Auto, Auto, FastForward, Normal
    // gives on, nothing, on, off after the first mode.
    const PlayerForwardType previous = std::exchange(m_previousMode, mode);
    if (IsHandsFree(mode) && mode != previous) {
        m_animator->Fire(m_triggerNameOn);
    } else if (mode == PlayerForwardType::Normal && IsHandsFree(previous)) {
        m_animator->Fire(m_triggerNameOff);
    }
}

}  // namespace Fennic::Velin
