/*
 * Switches the materials of a thing and its icon between receiving and ignoring the search wave.
 * `Initialize` writes the first state; after that `Update` matters only with a condition, and
 * writes only when its result changes.
 */
#include "game/interaction/indication/SearchWaveModule.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "game/interaction/indication/IndicateIcon.h"
#include "host/picture/materials/Material.h"

namespace Fennic::InteractableObject {

void SearchWaveModule::Initialize(const Host::Ref<Velin::BaseEntityAddonRenderer>& addon,
                                  const Host::Ref<IndicateIcon>& indicateIcon, bool isEnabled) {
    m_AddonRenderer = addon;
    m_IndicateIcon = indicateIcon;
    // Forced, because `m_IsOn` starts as false: a first result of false would count as unchanged,
    // and the materials would keep whatever value they came with.
    TrySetRecvSearchWave(isEnabled && (!m_HasCondition || m_Conditions.CalculateConditions(nullptr)), true);
}

void SearchWaveModule::Update() {
    if (m_HasCondition) {
        TrySetRecvSearchWave(m_Conditions.CalculateConditions(nullptr), false);
    }
}

void SearchWaveModule::TrySetRecvSearchWave(bool canRecv, bool isForce) {
    // The new value is stored even if the return below skips the materials, so a later call with
    // the same value writes them only when forced.
    const bool isNew = std::exchange(m_IsOn, canRecv) != canRecv;
    // The icon depends on this too: without the renderer's instanced materials it is not written
    // either.
    if (!(isNew || isForce) || !m_AddonRenderer || !m_AddonRenderer->HasInstancedMaterial()) {
        return;
    }
    ChangeRecvSearchWave(m_AddonRenderer->ManagedMaterials(), canRecv);
    if (m_IndicateIcon) {
        ChangeRecvSearchWave(m_IndicateIcon->Materials(), canRecv);
    }
}

void SearchWaveModule::ChangeRecvSearchWave(std::span<const Host::Ref<Host::Material>> materials, bool canRecv) {
    static const int SearchWaveEnable = Host::PropertyId("_EnableSearchWaveLocal");
    for (const Host::Ref<Host::Material>& material : materials) {
        if (material) {
            material->SetFloat(SearchWaveEnable, canRecv ? 1 : 0);
        }
    }
}

}  // namespace Fennic::InteractableObject
