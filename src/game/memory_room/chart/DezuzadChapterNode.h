// One chapter on a day's board: a picture that shows its state, and a touch button that the player hovers and holds.
// The node only reports these touches, and `DezuzadChapterBrowser` acts on them. Copy the template
// "MemoryRoom/ChapterNode" to make one.
//
// A `BranchPointOnly` node only joins lines. It shows its marker, cannot be touched, and never changes its state.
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
    /// Places the node on its board and sets its picture. Also names its object after the sequence, like "Chapter1101".
    void Initialize(const DezuzadChapterDto& chapterDto, DezuzadOpenState openState,
                    Host::Ref<IDezuzadChapterNodeBrowser> browser);

    const DezuzadChapterEntity& ChapterEntity() const { return m_chapterEntity; }
    WorldType GetWorldType() const { return m_worldType; }
    DezuzadOpenState OpenState() const { return m_openState; }
    /// The point where the chart's lines attach.
    const Host::Ref<Host::Transform>& NodePoint() const { return m_nodePoint; }

    /// Publish the node when a hand begins to hover it, unless another node is hovered already, and when a hand leaves
    /// it.
    Host::Observable<Host::Ref<DezuzadChapterNode>> OnHoverEnteredAsObservable() const { return m_hoverEnteredSubject; }
    Host::Observable<Host::Ref<DezuzadChapterNode>> OnHoverExitedAsObservable() const { return m_hoverExitedSubject; }
    /// Publishes the sequence to start when the player has held the button long enough. For a theme song the node locks
    /// the auto-save first, with itself as the holder.
    Host::Observable<int> OnActivatedAsObservable() const { return m_activatedSubject; }

    void ControlInteractability(bool isInteractable);

    // ---- Showing and hiding. The newest request wins, and the one before it ends at once. A token that fires takes
    // the fade to its end, but leaves the object active. Durations are in seconds ----

    Host::Task<> ShowAsync(bool playAnimation, Token token);
    Host::Task<> ShowWithSpecificAsync(float duration, Token token);
    Host::Task<> HideAsync(bool playAnimation, HoverDirectionType hoverDirectionType, Token token);
    Host::Task<> HideWithSpecificAsync(float duration, Token token);

    /// Fades the node out, and in again with the picture of the new state. Whether it can be touched only changes when
    /// the browser next updates its nodes.
    Host::Task<> UpdateOpenStateAsync(DezuzadOpenState openState, float duration, Token token);

protected:
    void OnEnabled() override { SetLights(Light::Resting); }
    void OnDisabled() override { SetLights(Light::Off); }

private:
    enum class Light { Off, Resting, Hovered };

    bool IsJunction() const { return m_chapterEntity.ChapterType == DezuzadChapterType::BranchPointOnly; }
    void ListenToButton();
    void OnHoverEntered();
    void OnZoneLeft();
    void OnLongHoldCompleted();
    void SetThumbnail(DezuzadOpenState openState);
    void SetLights(Light light) const;
    /// Returns false if a newer show or hide has taken over.
    Host::Task<bool> FadeOutAsync(float duration, Token token);

    Host::Ref<Host::SpriteVisual> m_dezuzadImageRenderer;
    Host::Ref<Interaction::CustomDirect::CustomDirectInteractable> m_interactable;  // must support long holds
    Host::Ref<Host::SceneObject> m_branchPointLightObject;  // the marker of a `BranchPointOnly` node
    float m_fadeInDuration = 0.15f;
    float m_fadeOutDuration = 0.15f;
    Host::Ease m_fadeOutEase = Host::Ease::OutCubic;
    // The lights of a node that can be chosen; others have none. The first two are for ordinary chapters, at rest and
    // hovered. The third is for a branch into the other world and for a step into the next day.
    Host::Ref<Host::SceneObject> m_normalNeutralParticleObject;
    Host::Ref<Host::SceneObject> m_normalHoveredParticleObject;
    Host::Ref<Host::SceneObject> m_branchLightParticleObject;
    Host::Ref<Host::Transform> m_nodePoint;
    std::vector<Host::Ref<Host::Material>> m_thumbnailMaterialList;  // three: not opened, not selectable, selectable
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
