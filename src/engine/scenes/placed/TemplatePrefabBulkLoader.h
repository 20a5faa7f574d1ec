// While its scene starts up, chooses templates from a list by their conditions, and loads them as children of its
// object:
//
//     {"$type": "TemplatePrefabBulkLoader", "m_dataTemplatePrefabs": "Harbour/Stalls"}
//
//     {"m_prefabLoads": [{"m_conditonsToLoad": {"Comparisons": [...]}, "m_prefabReference": "Harbour/OpenStall"},
//                        {"m_prefabReference": "Harbour/ClosedStall"}]}             // the asset "Harbour/Stalls"
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "engine/scenes/placed/TemplatePrefabLoader.h"

#include <vector>

namespace Fennic::Velin::Components {

class ParamTemplatePrefabLoad {
    HOST_TYPE(ParamTemplatePrefabLoad, void, HOST_FIELD(m_conditonsToLoad), HOST_FIELD(m_prefabReference))

public:
    /// The condition for loading the template. An omitted condition always holds.
    const ParamConditionsNestable& ConditonsToLoad() const { return m_conditonsToLoad; }
    void SetConditonsToLoad(const ParamConditionsNestable& conditions) { m_conditonsToLoad = conditions; }

    const Host::AssetRef<Host::SceneObject>& PrefabReference() const { return m_prefabReference; }
    void SetPrefabReference(Host::AssetRef<Host::SceneObject> reference) { m_prefabReference = std::move(reference); }

private:
    ParamConditionsNestable m_conditonsToLoad;
    Host::AssetRef<Host::SceneObject> m_prefabReference;
};

class DataTemplatePrefabSet final : public Host::Object {
    HOST_TYPE(DataTemplatePrefabSet, Host::Object, HOST_FIELD(m_singleOnly), HOST_FIELD(m_prefabLoads))

public:
    /// Whether only the first entry whose condition holds is loaded. If false, all such entries are loaded.
    bool SingleOnly() const { return m_singleOnly; }
    void SetSingleOnly(bool isSingleOnly) { m_singleOnly = isSingleOnly; }

    const std::vector<ParamTemplatePrefabLoad>& PrefabLoads() const { return m_prefabLoads; }
    void SetPrefabLoads(std::vector<ParamTemplatePrefabLoad> loads) { m_prefabLoads = std::move(loads); }

private:
    bool m_singleOnly = true;
    std::vector<ParamTemplatePrefabLoad> m_prefabLoads;
};

class TemplatePrefabBulkLoader final : public Host::Component {
    HOST_TYPE(TemplatePrefabBulkLoader, Host::Component, HOST_FIELD(m_dataTemplatePrefabs))

public:
    /// Loads the chosen templates, and completes when all are in the scene. Only the first call does anything. Never
    /// throws.
    Host::Task<> RequestLoadAsync(Host::Ref<BaseSceneDescriptor> descriptor, Host::CancellationToken token,
                                  const EnclosingTemplates& enclosing = {});

    const Host::Ref<DataTemplatePrefabSet>& DataTemplatePrefabs() const { return m_dataTemplatePrefabs; }
    bool IsLoadProcessed() const { return m_isLoadProcessed; }

    /// The loader of each tested entry, in the order of the list. Empty where the condition did not hold.
    const std::vector<Host::Ref<TemplatePrefabLoader>>& Loaders() const { return m_loaders; }

private:
    Host::Ref<TemplatePrefabLoader> TryCreateLoader(const ParamTemplatePrefabLoad& parameter, std::size_t index);

    Host::Ref<DataTemplatePrefabSet> m_dataTemplatePrefabs;

    bool m_isLoadProcessed = false;
    std::vector<Host::Ref<TemplatePrefabLoader>> m_loaders;
};

}  // namespace Fennic::Velin::Components
