// A fact card. `TrialSelectionProp` moves it and changes its state, and its view shows that. "Hearing/Card" is the
// template. The card's collider is on only while it can be taken, so that no other card is in the laser's way.
#pragma once

#include "host/objects/Component.h"
#include "host/services/TextRef.h"
#include "host/streams/Stream.h"
#include "platform/VRDefine.h"

namespace Host {
class Sprite;
}

namespace Fennic::Velin {
class InteractionTrigger;
}

namespace Fennic::Velin::Props::Inspection {

class TrialSelectionItemView;

/// The state of a fact card. Other code calls this type `TrialSelectionItem::State`.
HOST_ENUM(TrialItemState, Hide,
          Disable,    // has vanished
          CanTouch,   // waits in its slot
          Selecting,  // is carried slowly enough for its description to be open
          Moving,     // is carried faster
          Holding,    // has snapped onto a target during this carry
          Fixed)      // has solved a target

class TrialSelectionItem final : public Host::Component {
    HOST_TYPE(TrialSelectionItem, Host::Component, HOST_FIELD(m_selectionItemView), HOST_FIELD(m_trigger),
              HOST_FIELD(m_smoothTime), HOST_FIELD(m_moveDistance))

public:
    using State = TrialItemState;

    /// The string tables of names and descriptions.
    static constexpr const char* NAME_TABLE_KEY = "Ch01_Trial_Fact_Name";
    static constexpr const char* TEXT_TABLE_KEY = "Ch01_Trial_Fact_Text";

    // ---- What it stands for ----

    /// Hides the card, and puts it back into its slot. `textFactId` is the key of the texts that it shows from now on.
    void Setup(const std::string& id, const std::string& textFactId, const Host::Ref<Host::Sprite>& sprite);
    void Setup(const std::string& id, const Host::Ref<Host::Sprite>& sprite) { Setup(id, id, sprite); }

    const std::string& Id() const { return m_id; }
    Host::TextRef GetNameLocalizedString() const { return GetNameLocalizedString(m_textId); }
    static Host::TextRef GetNameLocalizedString(const std::string& id) { return {NAME_TABLE_KEY, id}; }
    static Host::TextRef GetDescriptionLocalizedString(const std::string& id) { return {TEXT_TABLE_KEY, id}; }

    // ---- Its state ----

    State GetState() const { return m_state; }
    bool IsSelectOrMoving() const { return m_state == State::Selecting || m_state == State::Moving; }

    /// Lets the card appear, ready to be taken.
    void Show();
    void Release() { ChangeState(State::CanTouch); }
    void Disappear() { ChangeState(State::Disable); }
    void Select();
    void Hold(const glm::vec3& position);
    void Fix() { ChangeState(State::Fixed); }

    /// Publishes the hand that takes the card: by a click, or by closing on it, or pulling its trigger there, as if to
    /// drag it. That is possible while its state is `CanTouch` and the general interaction waits for the player.
    Host::Observable<Platform::VRDefine::HandType> OnInteractionAsObservable();

    // ---- Its place ----

    /// The vector from the card's trigger to the card, in world space.
    glm::vec3 Offset() const;

    /// Moves the card one smoothed step towards a point of the world, or all the way.
    void UpdatePosition(const glm::vec3& position, bool forceImmediately);

    /// Puts it at the origin of its parent, without rotation or scale.
    void ResetPosition();

    /// Hands the description window over to another parent. The window stays where it is until `JoinWindow` puts it
    /// back beside the card.
    void SplitWindow(const Host::Ref<Host::Transform>& parent);
    void JoinWindow();

protected:
    void OnCreated() override { ShowState(); }
    void OnFrame() override;

private:
    struct WindowPlace {
        Host::Ref<Host::Transform> Parent;
        Host::Pose LocalPose;
        glm::vec3 LocalScale;
    };

    void ChangeState(State state);
    void ShowState();

    Host::Ref<TrialSelectionItemView> m_selectionItemView;
    Host::Ref<InteractionTrigger> m_trigger;
    float m_smoothTime = 0;    // seconds in which a carried card nearly catches up
    float m_moveDistance = 0;  // the square of the speed, in metres per second, above which it counts as moving

    std::string m_id;
    std::string m_textId;
    glm::vec3 m_velocity{0};
    State m_state = State::Hide;
    std::optional<WindowPlace> m_windowPlace;  // where the window belongs while it is split off
};

}  // namespace Fennic::Velin::Props::Inspection
