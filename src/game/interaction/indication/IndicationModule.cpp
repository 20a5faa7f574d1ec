/*
 * Keeps touch, hold, memory request and global target as separate states, and `DecidePulse` weighs
 * them after hand events and in each update. While the pulse plays, an update turns the phase into
 * one colour for the icon and, unless that is disabled, the model; when it stops, they return to
 * white. Whether the icon is visible is decided apart from the pulse.
 */
#include "game/interaction/indication/IndicationModule.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "foundation/core/GlobalIndicator.h"
#include "game/interaction/guide/HandGuideProcessor.h"
#include "game/interaction/indication/IndicateIcon.h"
#include "game/interaction/indication/MaterialValues.h"
#include "game/interaction/object/GameState.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"

namespace Fennic::InteractableObject {
namespace {

constexpr Host::Color White{1, 1, 1};
constexpr float PulseSpeed = 7;       // radians per second
constexpr float WeakestPulse = 0.3f;  // the share of the highlight at the bottom of the pulse

}  // namespace

void IndicationModule::Initialize(const Host::Ref<Velin::BaseEntityAddonRenderer>& addon,
                                  const Host::Ref<Solvane::Interaction::Guide::HandGuideProcessor>& handGuide) {
    m_AddonRenderer = addon;
    m_HandGuide = handGuide;
    if (IsValidIcon()) {
        m_Icon = IndicateIcon::Create(m_IconRoot, ParamsOfIcon());
    }
}

IconParams IndicationModule::ParamsOfIcon() const {
    return {m_IconOffset,        m_IconMinMaxDistance.x, m_IconMinMaxDistance.y,
            m_IconMinMaxAngle.x, m_IconMinMaxAngle.y,    m_IconScale};
}

void IndicationModule::Update() {
    KeepTargetInColor();
    // The global target and the memory request change without an event here, so they have to be
    // polled.
    DecidePulse();
    if (m_Icon) {
        m_Icon->SetParams(ParamsOfIcon());
        m_Icon->SetVisible(CanVisible());
    }
    if (m_IsPlaying) {
        AdvancePulse();
    }
}

void IndicationModule::OnDisable() const {
    if (m_Icon) {
        m_Icon->SetVisible(false);
    }
}

bool IndicationModule::CanVisible() const {
    // Without a guide only the hold decides. This return also lets the lines below use the guide
    // unchecked.
    if (m_IsSelectEntered || !m_HandGuide) {
        return !m_IsSelectEntered;
    }
    return !m_HandGuide->IsHoverdLeft() && !m_HandGuide->IsHoverdRight() && !GameState::IsNormalSequencePlaying() &&
           !GameState::IsThemeSongPause() && GameState::IsMoveAllowed();
}

bool IndicationModule::IsGlobalTarget() const {
    return m_CanGlobalIndicate && std::cmp_equal(GlobalIndicator::GetCurrent(), m_GlobalIndicateId);
}

void IndicationModule::KeepTargetInColor() {
    static const int MonochromeEnabled = Host::PropertyId("_MonochromeEnabled");
    const bool isTarget = IsGlobalTarget();
    // Writes to the materials only when the answer changes. The flag starts as false, so a thing
    // that never was the target keeps the value its materials came with.
    if (std::exchange(m_isKeptInColor, isTarget) != isTarget && m_AddonRenderer) {
        SetWhereDeclared(m_AddonRenderer->ManagedMaterials(), MonochromeEnabled, isTarget ? 0.0f : 1.0f);
    }
}

// ---- The hands ----

void IndicationModule::OnTouchEnter() {
    m_IsEntered = true;
    DecidePulse();
}

void IndicationModule::OnTouchExit() {
    if (std::exchange(m_IsEntered, false)) {
        DecidePulse();
    }
}

void IndicationModule::OnSelectEntering() {
    m_IsSelectEntered = true;
    DecidePulse();
}

void IndicationModule::OnSelectExiting() {
    if (std::exchange(m_IsSelectEntered, false)) {
        DecidePulse();
    }
}

// ---- The pulse ----

void IndicationModule::DecidePulse() {
    // A running pulse can outlast a grab, but none starts during one: a thing that becomes the
    // target while held stays still until it is released.
    if (m_IsPlaying) {
        TryStop(m_IsSelectEntered);
    } else if (!m_IsSelectEntered && HasReason()) {
        Play();
    }
}

void IndicationModule::TryStop(bool isGrabbed) {
    // A grabbed thing often still counts as touched, so `HasReason` would keep it pulsing in the
    // hand. If the touch lasts until the release, `OnSelectExiting` starts the pulse again.
    if (isGrabbed ? IsGlobalTarget() : HasReason()) {
        return;
    }
    m_IsPlaying = false;
    m_Elapsed = 0;
    SetColor(White);
}

void IndicationModule::AdvancePulse() {
    // Maps the sine to a share from 0.3 to 1. At phase 0 the share is 0.65, which turns the
    // default colour (4, 2, 0) into (2.95, 1.65, 0.35).
    const float strength = Host::Lerp(WeakestPulse, 1, std::sin(m_Elapsed) * 0.5f + 0.5f);
    SetColor(Host::Lerp(White, m_IndicateColor, strength));
    // Wraps after a full turn, about 0.9 seconds, where the sine repeats, so the colour does not
    // jump.
    m_Elapsed = Host::Repeat(m_Elapsed + Host::Clock::FrameTime() * PulseSpeed, 2 * glm::pi<float>());
}

void IndicationModule::SetColor(const Host::Color& color) const {
    if (m_Icon) {
        m_Icon->SetColor(color);
    }
    if (m_AddonRenderer && !m_DisableModelIndicate) {
        SetHighlightColor(m_AddonRenderer->ManagedMaterials(), color);
    }
}

}  // namespace Fennic::InteractableObject
