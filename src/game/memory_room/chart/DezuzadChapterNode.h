// One chapter on a day's board: a picture that tells its state, and a touch button that the player hovers and holds.
// It only reports to the browser, which decides. Start from the template "MemoryRoom/ChapterNode".
//
// A `BranchPointOnly` node is a bare junction of lines. It shows its marker, and never fades, reports or changes.
#pragma once

#include "foundation/core/PoolableComponent.h"
#include "game/memory_room/chart/DezuzadViews.h"
#include "host/frame/RunSlot.h"
#include "host/tweens/Ease.h"

namespace Host {
class Material;
class SpriteVisual;
}  // namespace Host
namespace Fennic::Solvane::Interaction::CustomDirect {
class CustomDirectInteractable;
}

namespace Fennic::Solvane::MemoryRoom {

class DezuzadChapterNode final : public PoolableComponent {
    HOST_TYPE(DezuzadChapterNode, PoolableComponent, HOST_FIELD(m_dezuzadImageRenderer), HOST_FIELD(m_interactable),
              HOST_FIELD(m_branchPointLightObject), HOST_FIELD(m_fadeInDuration), HOST_FIELD(m_fadeOutDuration),
              HOST_FIELD(m_fadeOutEase), HOST_FIELD(m_normalNeutralParticleObject),
              HOST_FIELD(m_normalHoveredParticleObject), HOST_FIELD(m_branchLightParticleObject),
              HOST_FIELD(m_nodePoint), HOST_FIELD(m_thumbnailMaterialList), HOST_FIELD(m_stateChangeCueName))

    using Token = Host::CancellationToken;

public:
    /// Places the node on its board and gives it its look. Its object is named "Chapter1101" from then on.
    void Initialize(const DezuzadChapterDto& chapterDto, DezuzadOpenState openState,
                    Host::Ref<IDezuzadChapterNodeBrowser> browser);

    const DezuzadChapterEntity& ChapterEntity() const { return m_chapterEntity; }
    WorldType GetWorldType() const { return m_worldType; }
    DezuzadOpenState OpenState() const { return m_openState; }
    /// Where lines attach.
    const Host::Ref<Host::Transform>& NodePoint() const { return m_nodePoint; }

    /// A hand has come, unless another node has one already; a hand has left.
    Host::Observable<Host::Ref<DezuzadChapterNode>> OnHoverEnteredAsObservable() const { return m_hoverEnteredSubject; }
    Host::Observable<Host::Ref<DezuzadChapterNode>> OnHoverExitedAsObservable() const { return m_hoverExitedSubject; }
    /// The sequence to start, after a long hold. A theme song has locked the auto-save before, with the node as holder.
    Host::Observable<int> OnActivatedAsObservable() const { return m_activatedSubject; }

    void ControlInteractability(bool isInteractable);

    // ---- Showing and hiding. The newest request wins, and the one before it ends at once. A token that fires takes
    // the fade to its end, but leaves the object active. Durations are in seconds ----

    Host::Task<> ShowAsync(bool playAnimation, Token token);
    Host::Task<> ShowWithSpecificAsync(float duration, Token token);
    Host::Task<> HideAsync(bool playAnimation, HoverDirectionType hoverDirectionType, Token token);
    Host::Task<> HideWithSpecificAsync(float duration, Token token);

    /// Fades out, and in again with the look of the new state. The button follows at the browser's next unlocking.
    Host::Task<> UpdateOpenStateAsync(DezuzadOpenState openState, float duration, Token token);

protected:
    void OnEnabled() override { SetLights(Light::Resting); }
    void OnDisabled() override { SetLights(Light::Off); }

private:
    enum class Light { Off, Resting, Hovered };

    bool IsJunction() const { return m_chapterEntity.ChapterType == DezuzadChapterType::BranchPointOnly; }
    void ListenToButton();
    void OnHoverEntered();
    void OnHoverExited();
    void OnLongHoldCompleted();
    void SetThumbnail(DezuzadOpenState openState);
    void SetLights(Light light) const;
    /// Gives false when a newer show or hide has taken over.
    Host::Task<bool> FadeOutAsync(float duration, Token token);

    Host::Ref<Host::SpriteVisual> m_dezuzadImageRenderer;
    Host::Ref<Interaction::CustomDirect::CustomDirectInteractable> m_interactable;  // has to be long-holdable
    Host::Ref<Host::SceneObject> m_branchPointLightObject;                          // the marker of a junction
    float m_fadeInDuration = 0.15f;
    float m_fadeOutDuration = 0.15f;
    Host::Ease m_fadeOutEase = Host::Ease::OutCubic;
    // Only a node that can be chosen has lights. A branch or a step into the next day has the third in place of the
    // others.
    Host::Ref<Host::SceneObject> m_normalNeutralParticleObject;
    Host::Ref<Host::SceneObject> m_normalHoveredParticleObject;
    Host::Ref<Host::SceneObject> m_branchLightParticleObject;
    Host::Ref<Host::Transform> m_nodePoint;
    std::vector<Host::Ref<Host::Material>> m_thumbnailMaterialList;  // three: not opened, opened but barred, open
    std::string m_stateChangeCueName = "SE_cmn_memoryroom_ready";

    DezuzadChapterEntity m_chapterEntity;
    WorldType m_worldType = WorldType::Invalid;
    DezuzadOpenState m_openState = DezuzadOpenState::NotOpenedAndUnrecognizable;
    Host::Ref<IDezuzadChapterNodeBrowser> m_dezuzadChapterNodeBrowser;
    Host::RunSlot m_fading;
    Host::Subject<Host::Ref<DezuzadChapterNode>> m_hoverEnteredSubject;
    Host::Subject<Host::Ref<DezuzadChapterNode>> m_hoverExitedSubject;
    Host::Subject<int> m_activatedSubject;
};

}  // namespace Fennic::Solvane::MemoryRoom
