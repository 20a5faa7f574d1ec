/*
 * Turns the entries of a template list into child objects with one loader each, then starts these
 * loaders together and returns their joint task. All conditions are tested before the first load
 * starts.
 */
#include "engine/scenes/placed/TemplatePrefabBulkLoader.h"

#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "engine/scenes/placed/WhenAllOf.h"
#include "host/base/Guarded.h"

#include <fmt/format.h>

namespace Fennic::Velin::Components {

Host::Task<> TemplatePrefabBulkLoader::RequestLoadAsync(Host::Ref<BaseSceneDescriptor> descriptor,
                                                        Host::CancellationToken token,
                                                        const EnclosingTemplates& enclosing) {
    // The flag is set first, so a call without a list also uses up the only attempt.
    if (std::exchange(m_isLoadProcessed, true) || !m_dataTemplatePrefabs) {
        return {};
    }
    for (const ParamTemplatePrefabLoad& entry : m_dataTemplatePrefabs->PrefabLoads()) {
        m_loaders.push_back(TryCreateLoader(entry, m_loaders.size()));
        // With the conditions false, true, true, `m_loaders` becomes [empty, loader] and the third
        // entry is never tested. The choice stands even if that template then fails to load.
        if (m_loaders.back() && m_dataTemplatePrefabs->SingleOnly()) {
            break;
        }
    }
    return WhenAllOf(m_loaders, [&](auto& loader) { return loader.RequestLoadAsync(descriptor, token, enclosing); });
}

/// Empty when the entry's condition does not hold, or cannot be evaluated.
Host::Ref<TemplatePrefabLoader> TemplatePrefabBulkLoader::TryCreateLoader(const ParamTemplatePrefabLoad& parameter,
                                                                          std::size_t index) {
    bool isWanted = false;
    // If the condition throws, `isWanted` stays false, so the entry is skipped and the rest are
    // still tested.
    Host::Guarded([&] { isWanted = parameter.ConditonsToLoad().CalculateConditions(nullptr); }, this);
    if (!isWanted) {
        return nullptr;
    }
    const auto loader =
        Host::SceneObject::Create(fmt::format("Loader [{}]", index), Place())->Add<TemplatePrefabLoader>();
    loader->SetPrefabReference(parameter.PrefabReference());
    return loader;
}

}  // namespace Fennic::Velin::Components
