/*
 * Takes over a loaded prop and fades it in and out. The set-up waits for the placeholder, and
 * TakeOver then calls Settle, which moves the state away from `None` and so lets waiting fades go
 * on. A fade follows an animator state if the prop has one, or else a linear ramp; both feed
 * SetEntityAlpha. A completed fade ends in Settle, which fixes the final alpha, visibility and
 * spawning. `m_state` names the direction asked for last, and `m_fades` lets a newer fade stop an
 * older one.
 */
#include "game/stealth_npc/npc/PropRendererState.h"

#include "engine/core/sequences/CommandUtility.h"
#include "engine/entities/BaseEntity.h"
#include "engine/entities/addons/EntityPropAnimationAddon.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/scenes/placed/BaseLoadComponent.h"
#include "foundation/math/TransformExtension.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Guarded.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/picture/visuals/Visual.h"
#include "host/tweens/Tween.h"

#include <algorithm>

namespace Fennic::Solvane::NPC {
namespace {

using Velin::CommandUtility::WaitWhileAsync;

bool IsBodyMaterial(const Host::Ref<Host::Material>& material) {
    constexpr std::string_view OwnCopyEnding = " (Instance)";
    std::string_view name = material ? std::string_view(material->ObjectName()) : "";
    // Drops the ending once, so "Mt_Mob (Instance)" is still recognised as "Mt_Mob". A missing
    // material gives an empty name and matches nothing.
    if (name.ends_with(OwnCopyEnding)) {
        name.remove_suffix(OwnCopyEnding.size());
    }
    return name == "Mt_Mob" || name == "Mt_Mob_AR" || name == "Mt_Mob_bug";
}

}  // namespace

Host::Task<> RampAsync(float seconds, std::move_only_function<void(float)> apply, Host::CancellationToken token) {
    // The start is fixed at 0, so a quarter of the way through `apply` gets 0.25. Cancelling
    // throws, and FadeAsync relies on that to notice that it was overtaken.
    return Host::Tween::To([] { return 0.0f; }, std::move(apply), 1.0f, seconds)
        .Ease(Host::Ease::Linear)
        .Async(std::move(token), Host::OnCancel::StopAndThrow);
}

void SetMaterialAlpha(Host::Material& material, float alpha) {
    static const int BaseColorId = Host::PropertyId("_BaseColor");
    static const int ColorId = Host::PropertyId("_Color");
    const int property = material.Has(BaseColorId) ? BaseColorId : ColorId;
    // The colour is read first so that red, green and blue keep their values.
    Host::Color color = material.GetColor(property);
    color.a = alpha;
    material.SetColor(property, color);
}

// ---- Set-up ----

void PropRendererState::SetupAnimationState(std::string idle, std::string hide, std::string show) {
    m_idleStateName = std::move(idle);
    m_hideStateName = std::move(hide);
    m_showStateName = std::move(show);
}

void PropRendererState::RequestSetupRenderer(const Host::Ref<Host::SceneObject>& target) {
    // Without a placeholder the state stays `None`, and a fade then waits until its token or the
    // owner ends it.
    m_target = target ? target->Get<Velin::BaseLoadComponent>() : nullptr;
    if (m_target) {
        // The wait reads `m_target` in its condition, so the token also ends with the placeholder,
        // not just with the owner.
        SetupRendererAsync(Host::CancellationSource::Linked(m_target->Lifetime(), m_owner.Lifetime()).Token()).Forget();
    }
}

Host::Task<> PropRendererState::SetupRendererAsync(Host::CancellationToken token) {
    co_await Host::WaitUntil([this] { return m_target->IsLoaded(); }, token);
    if (const auto entity = m_target->InstanceObject().As<Velin::BaseEntity>()) {
        TakeOver(entity);
    }
}

void PropRendererState::TakeOver(const Host::Ref<Velin::BaseEntity>& entity) {
    m_entity = entity;
    m_renderer = entity->GetAddon<Velin::BaseEntityAddonRenderer>();
    m_animator = entity->Self()->GetBelow<Host::StateAnimator>(Host::Inactive::Include);
    // The entity and the animator must be set before this, since Settle uses both. The first state
    // follows what the prop shows at this moment, so the set-up itself doesn't make it appear or
    // vanish.
    Settle(entity->IsRendererVisible());
    entity->ReactiveDitherAlpha()
        .Where([this] { return static_cast<bool>(m_renderer); })
        .Subscribe([this](float alpha) {
            for (const auto& material : m_renderer->ManagedMaterials()) {
                SetMaterialAlpha(*material, alpha);
            }
        })
        .AddTo(&m_owner);
    if (const auto clips = entity->GetAddon<Velin::EntityPropAnimationAddon>(); clips && m_setAnimationIndex) {
        clips->BlendNextMotion(*m_setAnimationIndex, true, false);
    }
}

Host::Ref<Host::Transform> PropRendererState::TargetPlace() const {
    return m_entity ? m_entity->Place() : nullptr;
}

// ---- Fades ----

Host::Task<> PropRendererState::FadeAsync(bool isShowing, float time, Host::CancellationToken token) {
    // This object is a member of the owner and is used again after each wait, hence the pin before
    // the first one.
    const Host::Pin pinned = Host::PinOf(m_owner);
    const auto cancellation = Host::CancellationSource::Linked(token, m_owner.Lifetime());
    co_await WaitWhileAsync([this] { return !IsSetUp(); }, cancellation.Token());
    // True when the wanted direction is the current one. Show during `HideToShow` returns at once,
    // without waiting for the running fade; Show during `ShowToHide` goes on and turns it round.
    if (isShowing == (m_state == FadeState::Show || m_state == FadeState::HideToShow)) {
        co_return;
    }
    // Comes before the test of `time`, so that an instant change stops a running fade too.
    const auto run = m_fades.Start(cancellation.Token());
    if (time > 0) {
        m_state = isShowing ? FadeState::HideToShow : FadeState::ShowToHide;
        if (m_entity) {
            // Settle despawns a hidden prop, so it has to be spawned before it can fade in.
            m_entity->Spawn();
        }
        const std::string& state = isShowing ? m_showStateName : m_hideStateName;
        // For hiding the share is turned round: at 0.25 the alpha is 0.75.
        const auto apply = [this, isShowing](float share) { SetEntityAlpha(isShowing ? share : 1 - share); };
        try {
            co_await (HasAnimation(state) ? FollowAnimationAsync(state, apply, run.Token())
                                          : RampAsync(time, apply, run.Token()));
        } catch (const Host::CancelledException&) {
            // Throws if the caller or the owner cancelled. Otherwise a newer fade did, and Settle
            // must be left out because the state now belongs to that one.
            cancellation.Token().ThrowIfCancelled();
            co_return;  // a fade in the other direction has taken over
        }
    }
    Settle(isShowing);
}

/// Plays a state, and calls `apply` with its progress in each frame. Ends one frame before the state does, or at once
/// when the state has no length, when another state begins, or when the animator is off.
Host::Task<> PropRendererState::FollowAnimationAsync(std::string state, std::function<void(float)> apply,
                                                     Host::CancellationToken token) {
    m_entity->ForceRecalculateObjectActive();  // a prop that was just spawned is still inactive, and so is its animator
    m_animator->Play(state);
    while (true) {
        co_await Host::NextFrame(token);
        const bool isOn = m_animator && m_animator->IsActiveAndEnabled();
        const Host::StateRecord current = isOn ? m_animator->Current() : Host::StateRecord();
        // `time` is a share of the state and `length` is in seconds. With a length of 2 and frames
        // of 0.02 the loop ends once 2 * time reaches 1.98, at a share of 0.99.
        if (!current.Is(state) || current.time * current.length >= current.length - Host::Clock::FrameTime()) {
            co_return;
        }
        apply(current.time);
    }
}

void PropRendererState::Settle(bool isShown) {
    m_state = isShown ? FadeState::Show : FadeState::Hide;
    // An animated fade stops short of its full share, so the exact end value is set here.
    SetEntityAlpha(isShown ? 1 : 0);
    if (m_entity) {
        m_entity->ForceSetVisible(isShown);
        isShown ? m_entity->Spawn() : m_entity->Despawn();
    }
    if (HasAnimation(m_idleStateName)) {
        m_animator->Play(m_idleStateName);
    }
}

void PropRendererState::SetEntityAlpha(float value) {
    // Keeps the value asked for, while the prop gets the raised one: with a `MinAlpha` of 0.2, a
    // value of 0 is stored as 0 and shown as 0.2.
    m_alpha = value;
    if (m_entity) {
        m_entity->SetMaxAlpha(std::max(MinAlpha, value));
        m_entity->SetLocalAlpha(std::max(MinAlpha, value));
    }
}

bool PropRendererState::HasAnimation(const std::string& state) const {
    return m_animator && !state.empty() && m_animator->Has(state);
}

bool PropRendererState::CheckSpawned() const {
    return m_entity && (m_entity->IsSpawned() || m_entity->IsShowRequested() || m_entity->IsRendererVisible());
}

// ---- Figures ----

void PropRendererState::SetMaterial(MaterialType type, const Host::Ref<Host::Material>& material) {
    // The type starts as `Normal`, so asking for that first leaves the prop's own materials in
    // place. A call that fails here doesn't record the type and can be repeated later.
    if (type == m_materialType || !m_renderer || !material) {
        return;
    }
    const Host::Ref<Host::Material> copy = m_renderer->RegisterMaterial(material);
    for (const auto& visual : m_renderer->TargetRenderers()) {
        if (visual) {
            auto materials = visual->SharedMaterials();
            // Swaps just the slots with a body material. One copy is shared by all visuals of the
            // figure.
            std::ranges::replace_if(materials, IsBodyMaterial, copy);
            visual->SetSharedMaterials(std::move(materials));
        }
    }
    m_materialType = type;
}

const Host::Ref<Host::Transform>& PropRendererState::FindFishOrigin() {
    if (m_entity && !m_isFishOriginSearched) {
        m_fishOrigin = m_entity->Place()->Child("FishOrigin");
        if (!m_fishOrigin) {
            m_fishOrigin = TransformExtension::FindDeep(*m_entity->Self(), "spine_02.x", true);
        }
        // Set even when nothing was found, so the deep search runs once. Before the prop is loaded
        // it stays unset, and a later call can still search.
        m_isFishOriginSearched = true;
    }
    return m_fishOrigin;
}

}  // namespace Fennic::Solvane::NPC
