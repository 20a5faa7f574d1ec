/*
 * Swaps the target renderers' materials for copies at creation, and afterwards writes colours to
 * those copies alone. The map from source material to record is the shared state: setup fills it,
 * a fade animates each record, and a reset puts back its start colour. A new fade and a reset both
 * kill the running fade first, as two writers would otherwise compete for the same records.
 */
#include "engine/scenes/BackgroundAddonChangeColor.h"

#include "host/picture/visuals/Visual.h"
#include "host/tweens/Sequence.h"

#include <algorithm>

namespace Fennic::Velin {

void BackgroundAddonChangeColor::MaterialData::SetColor(const Host::Color& color) {
    Color = color;
    Material->SetMainColor(color);
}

void BackgroundAddonChangeColor::OnAwake() {
    SetupMaterials();
    Background()->OnResetAsObservable().Subscribe([this] { ResetColor(); }).AddTo(this);
}

void BackgroundAddonChangeColor::SetupMaterials() {
    for (const auto& renderer : m_targetRenderers) {
        if (!renderer) {
            continue;
        }
        Materials materials = renderer->SharedMaterials();
        for (auto& material : materials) {
            // An empty slot stays empty and keeps its place, so the other materials stay in their
            // slots.
            material = material ? RegisterMaterial(material)->Material : nullptr;
        }
        renderer->SetSharedMaterials(std::move(materials));
    }
}

std::shared_ptr<BackgroundAddonChangeColor::MaterialData> BackgroundAddonChangeColor::RegisterMaterial(
    const Host::Ref<Host::Material>& sourceMaterial) {
    const auto copy = m_copies.CopyOf(sourceMaterial);
    if (!copy) {
        return nullptr;
    }
    auto& data = m_managedMaterials[sourceMaterial];
    // Slots that share a source share one record: if sky and sea use the same material, the map
    // holds one entry and a fade makes one tween.
    if (!data) {
        data = std::make_shared<MaterialData>(copy, copy->MainColor(), copy->MainColor());
    }
    return data;
}

void BackgroundAddonChangeColor::ChangeColor(const Host::Color& targetColor, float duration) {
    m_fade.Kill();
    Host::Sequence fade;
    for (const auto& [source, data] : m_managedMaterials) {
        // The captured pointer keeps the record alive for the tween. The getter reads the colour
        // written last, so a fade that replaces another continues from there.
        const auto setter = [data](const Host::Color& color) { data->SetColor(color); };
        fade.Insert(0, Host::Tween::To([data] { return data->Color; }, setter, targetColor, std::max(duration, 0.0f))
                           .Ease(Host::Ease::InOutSine));
    }
    fade.LinkTo(this).Play();
    if (duration <= 0) {
        fade.Complete();
    }
    m_fade = fade;
}

void BackgroundAddonChangeColor::ResetColor() {
    m_fade.Kill();
    for (const auto& [source, data] : m_managedMaterials) {
        data->SetColor(data->StartColor);
    }
}

}  // namespace Fennic::Velin
