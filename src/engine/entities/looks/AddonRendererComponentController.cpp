/*
 * Builds one component for each render mode that a renderer lists, and forwards events to the
 * active one. `Setup` has to run first: it stores the owner, fills `m_components` and enters the
 * first usable mode. From then on `m_currentComponent` points to a component that the map owns,
 * and `ChangeActiveComponent` moves it. While the pointer is null, mode changes, effects and
 * resets do nothing.
 */
#include "engine/entities/looks/AddonRendererComponentController.h"

#include "engine/entities/looks/AddonRendererComponents.h"
#include "engine/entities/looks/AddonRendererHoloComponent.h"
#include "engine/entities/looks/AddonRendererParticleFadeComponents.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "host/base/Errors.h"
#include "host/base/Log.h"

#include <fmt/format.h>

#include <utility>

namespace Fennic::Velin {
namespace {

std::unique_ptr<BaseAddonRendererComponent> MakeComponent(ObjectRenderMode mode) {
    switch (mode) {
        case ObjectRenderMode::Dither:
            return std::make_unique<AddonRendererDitherComponent>();
        case ObjectRenderMode::DitherOutline:
            return std::make_unique<AddonRendererDitherOutlineComponent>();
        case ObjectRenderMode::Holo:
        // These three modes share one class, but each listed mode still gets a component of its
        // own, as the map is keyed by mode.
        case ObjectRenderMode::DitherOutlineGlitch:
        case ObjectRenderMode::HoloCrack:
            return std::make_unique<AddonRendererHoloComponent>();
        case ObjectRenderMode::Transition:
            return std::make_unique<AddonRendererTransitionableComponent>();
        case ObjectRenderMode::MonochromeHolo:
            return std::make_unique<AddonRendererMonochromeHoloComponent>();
        case ObjectRenderMode::ParticleFadeIn:
            return std::make_unique<AddonRendererParticleFadeInComponent>();
        case ObjectRenderMode::ParticleFadeOut:
            return std::make_unique<AddonRendererParticleFadeOutComponent>();
    }
    return nullptr;
}

}  // namespace

// ---- Making the modes ----

void AddonRendererComponentController::Setup(BaseEntityAddonRenderer& owner) {
    // Set before any component is made, since `CreateComponent` names the owner in its error log.
    m_ownerAddon = &owner;
    m_defaltType = owner.DefaultComponentType();
    for (const ParamAddonRendererComponent& param : owner.AdditionalComponents()) {
        AddComponent(param);
    }
    // Also true when modes were listed but none could be made. The fallback counts on
    // `AddRenderComponent` to append its entry to the owner's list, where `back()` then picks it
    // up.
    if (m_components.empty()) {
        owner.AddRenderComponent(m_defaltType, nullptr);
        AddComponent(owner.AdditionalComponents().back());
    }
    // Follows the order of the list, not of the map. If the list holds an unknown mode and then
    // `Dither`, the first was logged and left out, so `Dither` is entered.
    for (const ParamAddonRendererComponent& param : owner.AdditionalComponents()) {
        if (m_components.contains(param.ComponentType)) {
            Enter(param.ComponentType, false);
            return;
        }
    }
}

void AddonRendererComponentController::AddComponent(const ParamAddonRendererComponent& param) {
    if (m_components.contains(param.ComponentType)) {
        throw Host::DuplicateKeyException(
            fmt::format("The render mode {} is listed twice.", Host::EnumText(param.ComponentType)));
    }
    if (auto component = CreateComponent(param)) {
        m_components.emplace(param.ComponentType, std::move(component));
    }
}

std::unique_ptr<BaseAddonRendererComponent> AddonRendererComponentController::CreateComponent(
    const ParamAddonRendererComponent& param) {
    auto component = MakeComponent(param.ComponentType);
    if (component) {
        component->Initialize(*this, param.Data);
    } else {
        Host::Log::Error(fmt::format("There is no render mode {}.", std::to_underlying(param.ComponentType)),
                         m_ownerAddon);
    }
    return component;
}

BaseAddonRendererComponent& AddonRendererComponentController::ComponentOf(ObjectRenderMode mode) const {
    const auto found = m_components.find(mode);
    if (found == m_components.end()) {
        throw Host::MissingKeyException(fmt::format("The render mode {} is not offered.", Host::EnumText(mode)));
    }
    return *found->second;
}

// ---- The active mode ----

void AddonRendererComponentController::ChangeActiveComponent(ObjectRenderMode type) {
    if (m_currentComponent && type != m_currentComponentType && m_components.contains(type)) {
        // Runs while the old component is still active, as `OnExit` and `Enter` follow and the
        // pointer to it is then overwritten.
        m_ownerAddon->MoveAlpha(*m_currentComponent, ComponentOf(type));
        m_currentComponent->OnExit(true);
        Enter(type, true);
    }
}

void AddonRendererComponentController::Enter(ObjectRenderMode type, bool isSwitch) {
    m_currentComponentType = type;
    // Type and pointer are updated before `OnEnter`, so that code called from there sees the new
    // mode.
    m_currentComponent = &ComponentOf(type);
    m_currentComponent->OnEnter(isSwitch);
}

void AddonRendererComponentController::PlayTransitionEffect(const ParamRendererComponentTransitionEffect& param) const {
    if (m_currentComponent) {
        m_currentComponent->PlayTransitionEffect(param);
    }
}

void AddonRendererComponentController::OnEntityReset() const {
    if (m_currentComponent) {
        m_currentComponent->OnEntityReset();
    }
}

void AddonRendererComponentController::OnEntityDestroy() const {
    // Unlike a reset, this reaches the inactive components too.
    for (const auto& [mode, component] : m_components) {
        component->OnEntityDestroy();
    }
}

}  // namespace Fennic::Velin
