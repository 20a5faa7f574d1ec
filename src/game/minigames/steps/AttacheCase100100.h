// The attaché case of the prologue, in which the player learns to use his hands. The scene opens it three times, and
// each opening invokes `AfterEvent` at its end:
//
// | opening | the player                                                                                          |
// |---------|-----------------------------------------------------------------------------------------------------|
// | first   | touches the lock, puts each bracelet on with the other hand, reads the left one's tag, sees the pin |
// | second  | sets the pin into the centre socket, charges the gauge on two panels, and takes the pin             |
// | third   | sees the case empty                                                                                 |
//
//     "m_hoverEntered": [ { "to": "#case", "call": "LockOpen", "pass": true } ]          // on the lock
//     "m_selectEntered": [ { "to": "#case", "call": "OnSocketLeftUdewa" } ]             // on the left wrist's socket
//
// The player need not keep to that order. When an opening is repeated, it does not ask again for a bracelet or pin that
// has been in its socket, or for a full gauge. All waits end when the case is destroyed. If a required reference is
// missing, the case logs its name and does nothing.
#pragma once

#include "game/minigames/steps/CaseRecords.h"
#include "host/base/Pose.h"
#include "host/frame/PlayTime.h"
#include "host/frame/Task.h"
#include "host/interaction/Haptics.h"
#include "host/interaction/InteractionArgs.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "platform/VRDefine.h"

#include <string>

namespace Host {
class Material;
}

namespace Fennic::Velin {
class EventArgsInteract;
}

namespace Fennic::Solvane::StateSequence {

class AttacheCase100100 final : public Host::Component {
    HOST_TYPE(AttacheCase100100, Host::Component, HOST_FIELD(m_references), HOST_FIELD(m_sequences),
              HOST_FIELD(m_params), HOST_FIELD(AfterEvent), HOST_OPERATION(ExecuteFirstOpen),
              HOST_OPERATION(ExecuteSecondOpen), HOST_OPERATION(ExecuteThirdOpen), HOST_OPERATION(TestOpen),
              HOST_OPERATION(SetClosed), HOST_OPERATION(Initialize), HOST_OPERATION(DisableMemoryDive),
              HOST_OPERATION(LockOpen), HOST_OPERATION(OnSocketRightUdewa), HOST_OPERATION(OnSocketLeftUdewa),
              HOST_OPERATION(PushConfirm))

    using HandType = Platform::VRDefine::HandType;
    using Thing = Host::Ref<InteractableObject::InteractableObject>;
    using Window = Host::Ref<Velin::EntityPropAnimationAddon>;
    using Sound = Host::Ref<FNSound::FNSSource>;
    using ObjectRef = Host::Ref<Host::SceneObject>;

public:
    using References = CaseReferences;
    using Sequences = CaseSequences;
    using Params = CaseParams;

    /// The animation clips of the case. Left and right are swapped in their names: `WatchLOpen` offers the right
    /// bracelet.
    HOST_INNER_ENUM(CaseAnimationList, CloseIdle, OpenIdle, AllOpenIdle, BoxOpen, KeyOpen, WatchLOpen, WatchROpen)
    enum class RegistrationAnimationList { FrameIn = 0, FrameOut = 3 };
    enum class TutWindowAnimationList { FrameIn, Wait, FrameOut, Hide };

    // ==== The openings: AttacheCase100100Openings.cpp ====

    /// Each plays one opening. The first two switch off the effects that indicate memories; these come back at the end
    /// of the first opening, or when the case is destroyed. The third disables the component at its end.
    Host::Task<> FirstOpen();
    Host::Task<> SecondOpen();
    Host::Task<> ThirdOpen();

    void ExecuteFirstOpen() { FirstOpen().Forget(); }
    void ExecuteSecondOpen() { SecondOpen().Forget(); }
    void ExecuteThirdOpen() { ThirdOpen().Forget(); }

    /// Plays the four clips that open the case, one after the other.
    void TestOpen() { TestOpenAsync().Forget(); }

    /// Both close the case and make the bracelets and pins ungrabbable: `SetClosed` when the closing clip has ended,
    /// `Initialize` at once.
    void SetClosed() { SetClosedAsync().Forget(); }
    void Initialize();

    void DisableMemoryDive() { AllowIndications(false); }

    // ==== What the player does, and the work of each frame: AttacheCase100100.cpp ====

    void LockOpen(const Host::HoverEnterArgs& args);
    void OnSocketRightUdewa() { m_right.isSet = true; }
    void OnSocketLeftUdewa() { m_left.isSet = true; }

    /// Makes the event's hand vibrate briefly.
    void PushConfirm(const Velin::EventArgsInteract& eventArgs);

    Host::AuthoredEvent<> AfterEvent;

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    /// The state of a thing that belongs into a socket: a bracelet or the pin.
    struct Fitting {
        /// Updates how long the thing has been held or released. The socket appears shortly after the thing is grabbed,
        /// and disappears shortly after it is released, unless the thing is in the socket.
        void Update(bool isHeld, const Thing& thing, const Host::Ref<Host::SocketInteractor>& socket);

        bool isEquipable = false;  // whether the socket may appear
        bool isSet = false;        // whether the thing has been put into its socket
        float holdTime = 0;        // seconds since it was grabbed; 0 while it is not held
        float releaseTime = 0;
    };

    // ---- The stages of the openings ----

    Host::Task<> UnlockAsync();
    Host::Task<> FitRightBraceletAsync();
    Host::Task<> FitLeftBraceletAsync();
    Host::Task<> ReadTagAsync();
    Host::Task<> PutOnAsync(HandType side);
    Host::Task<> SealAsync();
    Host::Task<> OfferPinAsync();

    Host::Task<> SocketPinAsync();
    Host::Task<> ActivateAsync();
    Host::Task<> HandOverPinAsync();

    Host::Task<> TestOpenAsync();
    Host::Task<> SetClosedAsync();

    // ---- Their steps ----

    void ThrowIfIncomplete() const;
    Host::Task<> WaitAsync(float seconds) const;
    Host::Task<> PlaySequence(const Host::Ref<Velin::BaseSequenceComponent>& sequence) const;
    Host::Task<> ChangeCaseAnimation(CaseAnimationList anim) const;
    Host::Task<> ChangeRegistrationAnimation(RegistrationAnimationList anim) const;
    Host::Task<> ChangeTutWindowAnimation(const Window& addon, TutWindowAnimationList anim) const;
    Host::Task<> OpenTutWindowAnimation(Window addon, Sound sound) const;
    Host::Task<> CloseTutWindowAnimation(Window addon, Sound sound) const;
    void ShowPanel(const ObjectRef& panel, bool callSE) const;
    static void HidePanel(const ObjectRef& panel);
    void LockThings() const;
    static void AllowIndications(bool isAllowed);

    /// `hands` may also be `Both` or `None`.
    static void Vibrate(HandType hands, const Host::HapticImpulse& impulse);

    // ---- Creation and the frame ----

    void HangOnJoints() const;
    void UpdateFittings();
    void UpdateGauge();
    void SetCharging(bool isCharging);
    void FloatWindow(const Window& window, const Host::Pose& byHand, const glm::vec3& homePosition,
                     const glm::vec3& homeRotation) const;

    References m_references;
    Sequences m_sequences;
    Params m_params;

    std::string m_missingReferences;  // their names; empty for a case that is complete
    bool m_unlock = false;            // whether a hand has touched the lock
    HandType m_unlockHandType = HandType::Left;
    Fitting m_left;
    Fitting m_right;
    Fitting m_pin;

    Host::PlayTime m_playTime;
    float m_activateGauge = 0;  // in seconds, up to `ActivationTime`
    Host::Ref<Host::Material> m_actiovationGaugeMaterial;
    bool m_lockActivateGauge = false;  // whether the gauge is full, and stays so
    bool m_playingGaugeSE = false;     // whether the sound and the particles of charging are on
};

}  // namespace Fennic::Solvane::StateSequence
