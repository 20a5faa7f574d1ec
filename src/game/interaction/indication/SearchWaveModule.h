// Decides whether a thing and its icon light up when the search wave passes them: always, or while a condition holds.
//
//     "m_SearchWave": {"m_HasCondition": true, "m_Conditions": {"Comparisons": [...]}}
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "host/objects/Ref.h"

#include <span>

namespace Host {
class Material;
}

namespace Fennic::Velin {
class BaseEntityAddonRenderer;
}

namespace Fennic::InteractableObject {

class IndicateIcon;

class SearchWaveModule {
    HOST_TYPE(SearchWaveModule, void, HOST_FIELD(m_HasCondition), HOST_FIELD(m_Conditions))

public:
    /// The renderer and the icon may be empty. Without `isEnabled` the thing ignores the wave.
    void Initialize(const Host::Ref<Velin::BaseEntityAddonRenderer>& addon, const Host::Ref<IndicateIcon>& indicateIcon,
                    bool isEnabled);

    /// Evaluates the condition, and updates the materials if its result has changed.
    void Update();

    /// Writes `canRecv` to the materials if it has changed, or always with `isForce`.
    void TrySetRecvSearchWave(bool canRecv, bool isForce);

    /// Skips empty slots.
    static void ChangeRecvSearchWave(std::span<const Host::Ref<Host::Material>> materials, bool canRecv);

private:
    bool m_HasCondition = false;
    Velin::ParamConditionsNestable m_Conditions;

    Host::Ref<Velin::BaseEntityAddonRenderer> m_AddonRenderer;
    Host::Ref<IndicateIcon> m_IndicateIcon;
    bool m_IsOn = false;
};

}  // namespace Fennic::InteractableObject
