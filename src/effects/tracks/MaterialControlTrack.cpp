/*
 * Lets the visuals below the bound object share one working copy of a material for the length of a
 * clip, and writes the eased dissolve values into it in each frame. The behaviours that hold a
 * copy are listed in `s_active`, so that clips which overlap on a visual can end in any order.
 */
#include "effects/tracks/MaterialControlTrack.h"

#include "effects/tracks/ClipProgress.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/Visual.h"

#include <utility>

namespace Fennic::Velin::Timeline::MaterialControl {
namespace {

const int DissolveAlpha = Host::PropertyId("_DissolveAlpha");
const int VerticalPosition = Host::PropertyId("_VerticalPosition");

}  // namespace

std::shared_ptr<Host::TimelineBehaviour> MaterialControlClip::CreatePlayable(Host::TimelineGraph& /*graph*/,
                                                                             Host::SceneObject& /*owner*/) {
    auto behaviour = std::make_shared<MaterialControlBehaviour>();
    behaviour->Clip = this;
    return behaviour;
}

void MaterialControlBehaviour::ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& /*frame*/,
                                            const Host::TimelineBound& bound) {
    if (const auto root = bound.As<Host::SceneObject>(); root && !m_mat) {
        PutOnWorkingCopy(*root);
    }
    if (m_mat) {
        const float progress = ClipProgress(node);
        // A fade-in runs from 1 - 1 = 0 to 1, a fade-out from 1 - 0 = 1 to 0.
        const float end = Clip->IsFadeIn() ? 1 : 0;
        m_mat->SetFloat(DissolveAlpha, Easing::Ease(Clip->FadeEase(), 1 - end, end, progress));
        m_mat->SetFloat(VerticalPosition,
                        Easing::Ease(Clip->PositionEase(), Clip->InitPosition(), Clip->EndPosition(), progress));
    }
}

void MaterialControlBehaviour::PutOnWorkingCopy(const Host::SceneObject& root) {
    for (const auto& visual : root.GetAllBelow<Host::Visual>()) {
        if (const auto original = visual->SharedMaterial()) {
            m_mat = m_mat ? m_mat : original->Copy();
            // Must come before the visual gets the copy, and keeps what it wore until now.
            m_renderers.push_back({visual, original});
            visual->SetSharedMaterial(m_mat);
        }
    }
    if (m_mat) {
        s_active.push_back(this);
    }
}

void MaterialControlBehaviour::OnPaused() {
    // Leaves the list first, so that GiveBack only meets other behaviours. `m_mat` is destroyed
    // last, as GiveBack compares with it and visuals may wear it until then.
    std::erase(s_active, this);
    for (const Wearer& wearer : std::exchange(m_renderers, {})) {
        if (wearer.visual) {
            GiveBack(wearer);
        }
    }
    Host::DestroyNow(std::exchange(m_mat, nullptr));
}

/// Does so at once or, if a later clip has put its own copy on top, at the end of that one.
void MaterialControlBehaviour::GiveBack(const Wearer& wearer) const {
    if (wearer.visual->SharedMaterial() == m_mat) {
        wearer.visual->SetSharedMaterial(wearer.original);
    }
    // Say A began before B on one visual, so B holds A's copy as its original. When A ends first,
    // B takes over A's original. Without this, B would later hand back a destroyed copy.
    for (MaterialControlBehaviour* const later : s_active) {
        for (Wearer& other : later->m_renderers) {
            if (other.visual == wearer.visual && other.original == m_mat) {
                other.original = wearer.original;
            }
        }
    }
}

}  // namespace Fennic::Velin::Timeline::MaterialControl
