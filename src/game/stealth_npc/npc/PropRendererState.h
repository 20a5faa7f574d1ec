// One of the props that show a townsperson, and its fades. `NPCFormChange` has four:
//
//     m_fish.RequestSetupRenderer(FarWakeProp);       // takes the prop over once its placeholder has loaded it
//     co_await m_fish.Hide(0.1f, token);
//
// A fade waits for the set-up, and does nothing when the prop is there already or on its way. A fade in the other
// direction takes over from a running one, which then ends early.
#pragma once

#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"

#include <functional>
#include <optional>
#include <string>

namespace Host {
class Component;
class Material;
class SceneObject;
class StateAnimator;
class Transform;
}  // namespace Host

namespace Fennic::Velin {
class BaseEntity;
class BaseEntityAddonRenderer;
class BaseLoadComponent;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::NPC {

/// The body materials of a townsperson's figures.
HOST_ENUM(MaterialType, Normal, Bug, AROffice)

/// Calls `apply` in each frame with the share of `seconds` that has passed, and last with 1.
Host::Task<> RampAsync(float seconds, std::move_only_function<void(float)> apply, Host::CancellationToken token);

/// Sets the alpha of the material's "_BaseColor", or of its "_Color" when it has no such colour.
void SetMaterialAlpha(Host::Material& material, float alpha);

class PropRendererState {
public:
    /// `None` until the set-up has run.
    enum class FadeState { None, Show, ShowToHide, Hide, HideToShow };

    /// The set-up and all fades end with `owner`, whose member this is.
    explicit PropRendererState(Host::Component& owner) : m_owner(owner) {}
    PropRendererState(const PropRendererState&) = delete;
    PropRendererState& operator=(const PropRendererState&) = delete;

    // ---- Set-up ----

    /// Waits for the placeholder on `target` to load its prop. Does nothing when there is no such placeholder.
    void RequestSetupRenderer(const Host::Ref<Host::SceneObject>& target);

    /// Names the states of the prop's animator for resting, hiding and showing; empty for none. A fade that has a state
    /// lasts as long as that does, whatever time is asked for.
    void SetupAnimationState(std::string idle, std::string hide, std::string show);

    /// Names the clip of the prop's `EntityPropAnimationAddon` that the set-up switches to.
    void SetupEntityAnimationState(int index) { m_setAnimationIndex = index; }

    FadeState State() const { return m_state; }
    bool IsSetUp() const { return m_state != FadeState::None; }

    /// The placeholder, and the transform of the loaded prop. Each is empty when it does not exist.
    const Host::Ref<Velin::BaseLoadComponent>& Target() const { return m_target; }
    Host::Ref<Host::Transform> TargetPlace() const;

    // ---- Fades, over `time` seconds; inside the call for 0 ----

    Host::Task<> Show(float time, Host::CancellationToken token = {}) { return FadeAsync(true, time, token); }
    Host::Task<> Hide(float time, Host::CancellationToken token = {}) { return FadeAsync(false, time, token); }

    /// The alpha that a fade asked for last. The prop gets at least `MinAlpha`.
    float Alpha() const { return m_alpha; }
    float MinAlpha = 0;

    /// Whether the prop is spawned, asked to be shown, or still to be seen.
    bool CheckSpawned() const;

    // ---- Figures ----

    /// Gives the figure's body its own copy of `material`. Does nothing when it wears that type already, or while the
    /// prop or the material is missing.
    void SetMaterial(MaterialType type, const Host::Ref<Host::Material>& material);

    /// Where the fish sits in the figure: its child "FishOrigin", or else its bone "spine_02.x". Empty without either.
    const Host::Ref<Host::Transform>& FindFishOrigin();

private:
    Host::Task<> SetupRendererAsync(Host::CancellationToken token);
    void TakeOver(const Host::Ref<Velin::BaseEntity>& entity);

    Host::Task<> FadeAsync(bool isShowing, float time, Host::CancellationToken token);
    Host::Task<> FollowAnimationAsync(std::string state, std::function<void(float)> apply,
                                      Host::CancellationToken token);
    void Settle(bool isShown);
    void SetEntityAlpha(float value);
    bool HasAnimation(const std::string& state) const;

    Host::Component& m_owner;
    Host::Ref<Velin::BaseLoadComponent> m_target;
    Host::Ref<Velin::BaseEntity> m_entity;
    Host::Ref<Velin::BaseEntityAddonRenderer> m_renderer;
    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_idleStateName;
    std::string m_hideStateName;
    std::string m_showStateName;
    std::optional<int> m_setAnimationIndex;

    FadeState m_state = FadeState::None;
    float m_alpha = 0;
    Host::RunSlot m_fades;
    MaterialType m_materialType = MaterialType::Normal;
    Host::Ref<Host::Transform> m_fishOrigin;
    bool m_isFishOriginSearched = false;
};

}  // namespace Fennic::Solvane::NPC
