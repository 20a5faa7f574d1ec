/*
 * Replaces the materials of visuals, or switches keywords on the ones they have.
 * `SharedMaterialInstantiater` puts its copies in the shared slots, which is where `SetKeyword`
 * looks, so it has to run first if a keyword is to stay within one object.
 * `ChangeMaterialBySequence` sorts its entries at the start and picks one when the engine reports
 * that it is initialized.
 */
#include "effects/proxies/MaterialSwitches.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/looks/MaterialCopies.h"
#include "engine/rendering/GraphicsDefine.h"
#include "engine/state/VelinStateController.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/MeshVisual.h"

#include <algorithm>

namespace Fennic {
namespace {

void SetKeyword(const Host::Ref<Host::Visual>& visual, std::string_view keyword, bool isOn) {
    if (!visual) {
        return;
    }
    for (const auto& material : visual->SharedMaterials()) {
        if (material) {
            material->SetKeyword(keyword, isOn);
        }
    }
}

}  // namespace

void SharedMaterialInstantiater::OnCreated() {
    if (m_isSearchChildRenderer || m_targets.empty()) {
        const auto all = Self()->GetAllBelow<Host::Visual>(Host::Inactive::Include);
        m_targets.assign(all.begin(), all.end());
    }
    // One set of copies serves the whole loop; a set for each visual would break up materials that
    // visuals share.
    Velin::MaterialCopies copies;
    for (const auto& visual : m_targets) {
        if (visual) {
            Velin::Materials materials = visual->SharedMaterials();
            std::ranges::transform(materials, materials.begin(), [&](const auto& each) { return copies.CopyOf(each); });
            std::ranges::stable_partition(materials, [](const auto& each) { return each != nullptr; });
            visual->SetSharedMaterials(std::move(materials));
        }
    }
}

namespace Solvane::Materials {

using Velin::VelinManager;

void ChangeMaterialBySequence::OnStarted() {
    // The search in `ChangeMaterials` needs this order. Entries with equal numbers keep their
    // authored order, so the first of them is used.
    std::ranges::stable_sort(m_materials, {}, &Param::MaxSequenceID);
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { ChangeMaterials(); }).AddTo(this);
}

void ChangeMaterialBySequence::ChangeMaterials() const {
    const int sequence = VelinManager::States()->CurrentSequenceIndex();
    // Finds the first number above the sequence. With entries for 1200 and 1300, sequence 1199
    // takes the first, 1200 the second, and 1300 none, which leaves the visuals as authored.
    const auto entry = std::ranges::upper_bound(m_materials, sequence, {}, &Param::MaxSequenceID);
    if (entry == m_materials.end()) {
        return;
    }
    // Stops at the shorter list, so visuals without a counterpart keep their material.
    for (std::size_t i = 0; i < std::min(entry->Material().size(), m_meshRenderers.size()); ++i) {
        if (const auto& visual = m_meshRenderers[i]) {
            visual->SetSharedMaterial(entry->Material()[i]);
        }
    }
}

void DitherActivator::OnEnabled() {
    SetKeyword(m_renderer, GraphicsDefine::KEYWORD_ENABLE_DITHER_ALPHA, true);
}

void DitherActivator::OnDisabled() {
    SetKeyword(m_renderer, GraphicsDefine::KEYWORD_ENABLE_DITHER_ALPHA, false);
}

void MaterialKeywordActivator::EnableKeyword() {
    SetKeyword(m_renderer, m_keyword, true);
}

void MaterialKeywordActivator::DisableKeyword() {
    SetKeyword(m_renderer, m_keyword, false);
}

}  // namespace Solvane::Materials
}  // namespace Fennic
