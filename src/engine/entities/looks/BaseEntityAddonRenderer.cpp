/*
 * Creation copies the materials of each listed renderer, puts the copies on it, and only then sets
 * up the render modes, which draw with and write to those copies. From then on a change of the
 * entity's alpha merely sets a flag, and the late step of the frame turns it into enabled
 * renderers, shader values and a published alpha, in that order. Copies come from one dictionary,
 * so renderers and alternative sets that share a source material also share its copy. Visibility
 * events of the single renderers are merged into one signal for the whole entity.
 */
#include "engine/entities/looks/BaseEntityAddonRenderer.h"

#include "engine/rendering/GraphicsDefine.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/base/TypeText.h"
#include "host/picture/visuals/Visual.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <utility>

namespace Fennic::Velin {
namespace {

const int DitherKeyword = Host::PropertyId(GraphicsDefine::KEYWORD_ENABLE_DITHER_ALPHA);

}  // namespace

// ---- Creation ----

void BaseEntityAddonRenderer::OnAwake() {
    if (HasEntity()) {
        Entity()->ReactiveDitherAlpha().Subscribe([this] { m_isAlphaDirty = true; }).AddTo(this);
    }
    for (const auto& renderer : TargetRenderers()) {
        if (renderer) {
            SetupRenderer(renderer);
        }
    }
    // This has to precede the controller's setup, so that the copies of the alternative sets are
    // already managed when the first mode is entered.
    if (IsCloneMaterials()) {
        RegisterAddtionalMaterials();
    }
    m_componentController.Setup(*this);
    OnAwakeSecondary();
    OnLateFrame();  // the frame that creates the addon may draw it without this step
}

void BaseEntityAddonRenderer::RejectEntity(const std::type_info& expected) const {
    const BaseEntity& entity = *Entity();
    throw Host::InvalidCastException(fmt::format("EntityType is mismatched (expect: {}, got: {})",
                                                 Host::FullTypeText(expected), Host::FullTypeText(typeid(entity))));
}

void BaseEntityAddonRenderer::SetupRenderer(const Host::Ref<Host::Visual>& renderer) {
    m_fadingRenderers.push_back(renderer);
    renderer->VisibleChangedAsObservable()
        .Subscribe([this, renderer](bool isVisible) { OnVisibleChanged(renderer, isVisible); })
        .AddTo(this);
    if (IsCloneMaterials()) {
        CloneMaterialsOf(renderer);
    }
}

void BaseEntityAddonRenderer::CloneMaterialsOf(const Host::Ref<Host::Visual>& renderer) {
    const Materials& authored = renderer->SharedMaterials();
    Materials copies;
    for (const auto& material : authored) {
        if (material) {
            copies.push_back(RegisterMaterial(material));
        }
    }
    // The size stays that of the authored list: slots [A, empty, B] become [copy of A, copy of B,
    // empty].
    copies.resize(authored.size());  // empty slots come last
    // The map stores its own copy of the list, which is why the list can still be moved into the
    // renderer below. Since this runs only for addons that clone, a renderer listed twice goes
    // unnoticed in the others.
    if (!m_rendererDefaults.emplace(renderer, copies).second) {
        throw Host::DuplicateKeyException(fmt::format("The renderer \"{}\" is listed twice.", renderer->ObjectName()));
    }
    renderer->SetSharedMaterials(std::move(copies));
}

void BaseEntityAddonRenderer::RegisterAddtionalMaterials() {
    for (const MaterialList& list : m_additionalMaterials) {
        // An empty list still gets an entry, so that indices match the authored sets.
        Materials& copies = m_managedAdditionalMaterials.emplace_back();
        for (const auto& material : list.Materials()) {
            copies.push_back(RegisterMaterial(material));
        }
    }
}

// ---- Materials ----

Host::Ref<Host::Material> BaseEntityAddonRenderer::RegisterMaterial(const Host::Ref<Host::Material>& original) {
    if (!IsCloneMaterials()) {
        throw Host::InvalidOperationException("This renderer addon does not clone materials.");
    }
    // This must be asked before `CopyOf`, which creates the missing entry. The queue is thus set
    // once per copy, and a later request for the same source does not overwrite a queue changed
    // since.
    const bool isNew = original && !m_managedMaterialsDictionary.Find(original);
    const auto copy = m_managedMaterialsDictionary.CopyOf(original);
    if (isNew && m_renderQueue != RenderQueueDefine::Queue::None) {
        copy->SetQueue(static_cast<int>(m_renderQueue));
    }
    return copy;
}

void BaseEntityAddonRenderer::ResetMaterials() {
    for (const auto& [renderer, defaults] : m_rendererDefaults) {
        if (renderer) {
            renderer->SetSharedMaterials(defaults);
        }
    }
}

void BaseEntityAddonRenderer::ChangeMaterialsToAddtional(int index) {
    // `std::ssize` is signed, so -1 does not turn into a huge index here and reaches the throw
    // below. Without target renderers even a negative index returns quietly.
    if (index >= std::ssize(m_managedAdditionalMaterials) || TargetRenderers().empty()) {
        return;
    }
    if (index < 0) {
        throw Host::ArgumentOutOfRangeException("index", index);
    }
    for (const auto& renderer : TargetRenderers()) {
        if (renderer) {
            renderer->SetSharedMaterials(m_managedAdditionalMaterials[index]);
        }
    }
}

// ---- Alpha ----

void BaseEntityAddonRenderer::OnLateFrame() {
    // The flag is cleared first, so several changes within one frame lead to a single update with
    // the latest alpha.
    if (!std::exchange(m_isAlphaDirty, false) || !HasEntity()) {
        return;
    }
    const float alpha = Entity()->ReactiveDitherAlpha().Value();
    const bool isDrawn = alpha > 0;
    for (const auto& renderer : m_fadingRenderers) {
        if (renderer && renderer->IsEnabled() != isDrawn) {
            renderer->SetEnabled(isDrawn);
        }
    }
    if (IsUseDither() && CurrentComponent()) {
        SetMaterialAlpha(*CurrentComponent(), alpha);
    }
    m_subjectThrottledAlpha.Publish(alpha);
}

void BaseEntityAddonRenderer::SetMaterialAlpha(const BaseAddonRendererComponent& mode, float alpha) const {
    // The distance from the invisible value handles both directions: for alpha 0.3 it gives 0.3 if
    // 0 is invisible, and 0.7 if 1 is.
    const float value = std::abs(mode.AlphaInvisibleValue() - alpha);
    const bool isDithered = !Host::NearlyEqual(value, 1);
    for (const auto& material : ManagedMaterials()) {
        material->SetKeyword(DitherKeyword, isDithered);
        // A material that has both properties receives the value in the first one only.
        if (material->Has(mode.PropertyAlpha())) {
            material->SetFloat(mode.PropertyAlpha(), value);
        } else if (material->Has(mode.PropertyAlpha2())) {
            material->SetFloat(mode.PropertyAlpha2(), value);
        }
    }
}

void BaseEntityAddonRenderer::MoveAlpha(const BaseAddonRendererComponent& last,
                                        const BaseAddonRendererComponent& next) const {
    if (HasEntity() && IsUseDither() && next.PropertyAlpha() != last.PropertyAlpha()) {
        // The order matters, because both calls set the dither keyword on the same materials and
        // may share the second property. The state of the next mode has to be written last.
        SetMaterialAlpha(last, 1);
        SetMaterialAlpha(next, Entity()->ReactiveDitherAlpha().Value());
    }
}

// ---- Being seen ----

void BaseEntityAddonRenderer::OnVisibleChanged(const Host::Ref<Host::Visual>& renderer, bool isVisible) {
    const bool wasAnyVisible = !m_visibleRenderers.empty();
    // Erasing before adding keeps at most one entry per renderer, even if it reports the same
    // state twice. With two renderers, only the first to appear and the last to vanish cause a
    // signal.
    std::erase(m_visibleRenderers, renderer);
    if (isVisible) {
        m_visibleRenderers.push_back(renderer);
    }
    if (const bool isAnyVisible = !m_visibleRenderers.empty(); isAnyVisible != wasAnyVisible) {
        (isAnyVisible ? m_subjectAnyVisible : m_subjectAllInvisible).Publish();
    }
}

Host::Bounds BaseEntityAddonRenderer::GetCombinedBounds() const {
    Host::Bounds bounds;
    for (const auto& renderer : TargetRenderers()) {
        if (renderer) {
            bounds.Include(renderer->WorldBounds());
        }
    }
    // This also covers a list whose entries are all empty.
    if (bounds.IsEmpty()) {
        bounds.Include(Place()->Position());
    }
    return bounds;
}

}  // namespace Fennic::Velin
