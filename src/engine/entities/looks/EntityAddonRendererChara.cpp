/*
 * Keeps a character's look in step with the current background. Each background arriving through
 * the subscription becomes a texture type and a tint, which are written into this addon's managed
 * materials and then handed down to the sub-addons. The subscription to the backgrounds starts
 * only once the manager reports its initialization, while a reset asks the manager directly and
 * applies the same two values again.
 */
#include "engine/entities/looks/EntityAddonRendererChara.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/rendering/GraphicsDefine.h"
#include "engine/scenes/ObjBackground.h"
#include "host/picture/materials/Material.h"

namespace Fennic::Velin {

void EntityAddonRendererChara::OnAwakeSecondary() {
    // Starts from `Normal` and white, since the first background may come only later.
    SetBackgroundParameter(nullptr);
    VelinManager::InitializeRequestedAsObservable()
        .Where(&VelinManager::HasInstance)
        .Subscribe([this] { FollowBackgrounds(); })
        .AddTo(this);
}

void EntityAddonRendererChara::FollowBackgrounds() {
    const VelinObjectController& objects = *VelinManager::Objects();
    // The observable tells of changes, so the background that is already there has to be fed in by
    // `StartWith`.
    objects.OnBackgroundChangedAsObservable()
        .StartWith(objects.CurrentBackground())
        .Subscribe([this](const Host::Ref<ObjBackground>& bg) { SetBackgroundParameter(bg); })
        .AddTo(this);
}

void EntityAddonRendererChara::OnEntityReset() {
    SetBackgroundParameter(VelinManager::HasInstance() ? VelinManager::Objects()->CurrentBackground() : nullptr);
    BaseEntityAddonRenderer::OnEntityReset();
}

void EntityAddonRendererChara::SetBackgroundParameter(const Host::Ref<ObjBackground>& bg) {
    SetTexture(bg && bg->IsChangeTexture() ? bg->DefaultTextureType() : ObjectTextureType::Normal);
    SetColor(bg && bg->IsChangeCharaColor() ? bg->CharaColor() : ColorDefine::White);
}

void EntityAddonRendererChara::SetTexture(ObjectTextureType type) {
    const auto index = static_cast<std::size_t>(type);
    // The enum value is the index: with three textures, 0 to 2 pass and 3 returns here, before a
    // sub-addon is reached.
    if (index >= m_textures.size() || !HasInstancedMaterial()) {
        return;
    }
    for (const auto& material : ManagedMaterials()) {
        material->SetMainTexture(m_textures[index]);
    }
    for (const auto& addon : _subAddons) {
        if (addon) {
            addon->SetTexture(type);
        }
    }
}

void EntityAddonRendererChara::SetColor(const Host::Color& color) {
    if (!HasInstancedMaterial()) {
        return;
    }
    for (const auto& material : ManagedMaterials()) {
        // Materials without a tint property are passed over, and the others still get the colour.
        if (material->Has(GraphicsDefine::TINT_COLOR)) {
            material->SetColor(GraphicsDefine::TINT_COLOR, color);
        }
    }
    // Each sub-addon repeats this for its own list, so addons with materials must not refer to
    // each other in a circle: the recursion would not end.
    for (const auto& addon : _subAddons) {
        if (addon) {
            addon->SetColor(color);
        }
    }
}

}  // namespace Fennic::Velin
