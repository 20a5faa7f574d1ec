// Lets the player answer a general interaction by taking a thing or by laying it down. He touches the prop's sphere
// trigger and presses the grab button. The `EntityAddonGrabbableParam` beside the prop gives its role:
//
//     {"$type": "EntityAddonGrabbableParam", "Index": 1, "Radius": 0.1, "TargetProp": "#cap", "GrabbleProps": ["#spot"]}
//     {"$type": "EntityAddonGrabbableParam", "IsPlacable": true, "Radius": 0.1, "TargetProp": "#bench",
//      "TargetPropIndex": -1, "GrabbleProps": ["#handle"]}
//
// Taking a thing replaces the hand with `TargetProp`, and makes the sequence play its block with `Index`. Laying it
// down ends the interaction with the index of the thing that was held. A place can be used once per spawn.
//
// A place's `TargetPropIndex` names a global prop of the story's sequence. A node with a scene has none: there it has
// to be -1, which stands for `TargetProp`.
//
// The prop itself shows nothing. A held thing gets a white outline if its renderer addon clones its materials.
#pragma once

#include "game/devices/props/BaseHandProp.h"
#include "host/base/Color.h"

namespace Fennic::Velin {

class BaseEntityAddonRenderer;
class EntityAddonGrabbableParam;

namespace PropUtilities {
/// Returns `Right` for a name that contains "Right", and `Left` for any other.
Platform::VRDefine::HandType GetHandType(std::string_view name);
}  // namespace PropUtilities

namespace Props::ADV {

class ADVGrabbableProp final : public BaseHandProp {
    HOST_TYPE(ADVGrabbableProp, BaseHandProp, HOST_FIELD(Collider), HOST_FIELD(entityAddonGrabbableParam),
              HOST_OPERATION(Release))

public:
    const ColliderRef& MyCollider() const { return Collider; }
    bool IsTouching() const { return !handList.empty(); }
    bool IsGrabbing() const { return isGrabbing; }
    /// Whether the prop is handling a press. Meanwhile the other props of its group ignore presses.
    bool IsProcessing() const { return isProcessing; }

    /// Returns the thing to where it came from and shows the hand again. The thing can then be taken again.
    void Release();

protected:
    void OnSpawnBegun() override;
    void OnSpawnEnded() override;
    void OnEntityUpdate() override;

private:
    using HandType = Platform::VRDefine::HandType;
    using Token = Host::CancellationToken;

    const EntityAddonGrabbableParam& Param() const { return *entityAddonGrabbableParam; }
    /// Returns the first other prop of the group that has the flag set, or empty.
    Host::Ref<ADVGrabbableProp> FindInGroup(bool ADVGrabbableProp::* flag) const;
    /// Returns the prop of the group that `hand` holds, or empty.
    Host::Ref<ADVGrabbableProp> HeldBy(HandType hand) const;

    void FollowHands();
    void BeginHover(HandType hand);
    void EndHover(HandType hand);
    void EndAllHover();
    HandType PressingHand() const;

    Host::Task<> InitialInteractionAsync(Token token);
    Host::Task<> InteractionAsync(Token token);
    Host::Task<HandType> WaitForPressAsync(Token token);
    Host::Task<> GrabAsync(HandType hand, Token token);
    Host::Task<> PlaceAsync(Host::Ref<ADVGrabbableProp> held, Token token);
    Host::Task<> ResetPositionAsync(Token token);
    Host::Task<> AttachAsync(Host::Ref<BaseEntityProp> thing, ParamEntityTarget destination, Token token);
    void SeatOnPlace(const Host::Ref<BaseEntityProp>& thing) const;
    void DespawnWithTargetProp();

    void SetupRenderer();
    void SetOutlineColor(const Host::Color& color) const;

    ColliderRef Collider;                                            // a sphere trigger; the prop sets its radius
    Host::Ref<EntityAddonGrabbableParam> entityAddonGrabbableParam;  // if not set, the one on the same object

    std::vector<HandType> handList;  // the hands that touch it, in the order in which they came
    HandType currentHand = HandType::None;
    bool isGrabbing = false;
    bool isProcessing = false;
    Host::RunSlot m_interaction;

    Host::Ref<BaseEntityAddonRenderer> m_addonRenderer;  // of the target prop; empty when that has no outline
    Host::Color m_defaultOutlineColor{1, 1, 1};
};

}  // namespace Props::ADV
}  // namespace Fennic::Velin
