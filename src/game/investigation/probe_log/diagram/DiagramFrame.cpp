/*
 * The panel and the back button are both hidden by a scale of zero, so each stores its authored
 * scale on creation before it hides itself. The panel animates its scale through one run slot, and
 * the button switches at once. The button also changes materials with the hand's progress and
 * reports a full push to its subscribers.
 */
#include "game/investigation/probe_log/diagram/DiagramFrame.h"

#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/investigation/probe_log/diagram/Motions.h"
#include "host/objects/Transform.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

// ---- The background ----

void DiagramBackground::OnCreated() {
    m_originalScale = m_targetTransform->LocalScale();
    CloseImmediate();
}

void DiagramBackground::Open(Velin::DiagramType type) {
    m_meshRenderer->SetSharedMaterial(type == Velin::DiagramType::SubQuest ? m_materialSubquest
                                      : type == Velin::DiagramType::Case   ? m_materialCase
                                                                           : m_materialCharacter);
    // `GrowAsync` starts from the present scale, so the panel must be at zero first to grow from
    // nothing.
    CloseImmediate();
    OpenAsync(m_animation.Start(Lifetime()).Token()).Forget();
}

void DiagramBackground::CloseImmediate() {
    // Cancelled before the scale is set, or a running animation would write its own scale over the
    // zero on a later frame.
    m_animation.Cancel();
    m_targetTransform->SetLocalScale({0, 0, 0});
}

Host::Task<> DiagramBackground::ScaleAsync(bool isGrowing, Host::CancellationToken token) {
    return GrowAsync(m_targetTransform, isGrowing, {m_originalScale, m_duration, EaseFunction::Types::OutQuad},
                     std::move(token));
}

// ---- The back button ----

void BackButton::OnCreated() {
    const auto wear = [this](const auto& moment, const Materials& materials) {
        moment.Subscribe([this, &materials] { UpdateMaterials(materials); }).AddTo(this);
    };
    wear(m_trigger->OnHoverEnteredAsObservable(), m_hoverMaterials);
    wear(m_trigger->OnHoverExitedAsObservable(), m_normalMaterials);
    wear(m_trigger->OnPressEnteredAsObservable(), m_activateMaterials);
    wear(m_trigger->OnPressExitedAsObservable(), m_hoverMaterials);
    m_trigger->OnHoldEnteredAsObservable()
        .Subscribe([this](const Host::HoverEnterArgs& args) {
            // The flag is cleared before publishing, so one push is reported until
            // `SetIsInteractable(true)` is called again. A subscriber may do that within its
            // handler, and the new value stays.
            if (std::exchange(m_isinteractable, false)) {
                m_touchedSubject.Publish(args);
            }
        })
        .AddTo(this);

    m_originalScale = Place()->LocalScale();
    Hide();
}

void BackButton::Show() {
    Place()->SetLocalScale(m_originalScale);
    // The button may have been hidden while it wore the hover or pressed look, so it starts again
    // from the normal one.
    UpdateMaterials(m_normalMaterials);
    m_trigger->IgnorePresentHands();
    m_trigger->UpdateInteractAbility(true);
}

void BackButton::Hide() {
    Place()->SetLocalScale({0, 0, 0});
    m_trigger->ForceCancelInteract();
    m_trigger->UpdateInteractAbility(false);
}

void BackButton::UpdateMaterials(const Materials& materials) {
    for (std::size_t part = 0; part < m_meshRenderers.size(); ++part) {
        // Each list needs at least as many materials as there are renderers, since `at` throws on
        // a shorter one. Surplus materials are ignored.
        m_meshRenderers[part]->SetSharedMaterial(materials.at(part));
    }
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
