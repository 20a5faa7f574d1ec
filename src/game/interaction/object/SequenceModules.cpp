/*
 * Turns touch, grab and release events into sequences that run on their own. The derived modules
 * filter their events down to single calls of `Play`, and the base picks the sequence and holds
 * the processing flag for as long as it runs.
 */
#include "game/interaction/object/SequenceModules.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/interaction/object/InteractableObject.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"

namespace Fennic::InteractableObject {

void BaseSequenceModule::Play() {
    if (m_isProcessing || !m_Owner) {
        return;
    }
    if (const auto& sequence = m_Sequence.GetCurrent()) {
        PlayAsync(Host::PinOf(*m_Owner), sequence).Forget();
    }
}

// The module lies inside its owner, whose memory the pin keeps: a sequence may outlast the object.
Host::Task<> BaseSequenceModule::PlayAsync([[maybe_unused]] Host::Pin owner,
                                           Host::Ref<Velin::BaseSequenceComponent> sequence) {
    m_isProcessing = true;
    // Also runs when the sequence throws; a flag left set would block every later `Play`.
    const Host::Finally done([this] { m_isProcessing = false; });
    co_await sequence->PlayAsync();
}

// ---- Touch ----

void TouchModule::OnTouchEnter() {
    if (!std::exchange(m_IsEntered, true)) {
        m_TouchTime = Host::Clock::Time();
    }
}

void TouchModule::OnTouchExit() {
    m_IsEntered = false;
    m_TouchTime = Never;
}

void TouchModule::Update() {
    // A touch at 10 with a delay of 1.2 plays from about 11.2. While `m_TouchTime` is infinite the
    // difference is minus infinity, so the test fails.
    if (Host::Clock::Time() - m_TouchTime >= m_DelayTime - Host::Clock::Tolerance) {
        m_TouchTime = Never;
        Play();
    }
}

// ---- Pickup and release ----

void PickupReactionModule::Play() {
    // The processing check comes first, so that the variables of a sequence still playing are not
    // overwritten.
    if (!IsProcessing() && (!m_UseReaction || SetupTempTextID())) {
        BaseSequenceModule::Play();
    }
}

void PickupReactionModule::OnSelectEntering() {
    if (!std::exchange(m_IsSelectEntered, true)) {
        Play();
    }
}

void ReleaseSequenceModule::OnSelectExiting() {
    if (std::exchange(m_IsSelectEntered, false)) {
        Play();
    }
}

}  // namespace Fennic::InteractableObject
