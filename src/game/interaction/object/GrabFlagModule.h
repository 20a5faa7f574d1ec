// Lets the story remember that an `InteractableObject` was taken, and by which hand. Each grab writes a source into its
// target:
//
//     "m_HasGrabbedFlag": true,
//     "m_GrabbedFlag": {"Source": {"Index": 1}, "Target": {"StateType": "Switch", "SourceType": "StateFile", "Index": 7}}
#pragma once

#include "engine/core/values/ParamVelinValueTarget.h"
#include "host/interaction/InteractionArgs.h"

namespace Fennic::InteractableObject {

class GrabFlagModule {
    HOST_TYPE(GrabFlagModule, void, HOST_FIELD(m_TargetHand), HOST_FIELD(Source), HOST_FIELD(Target),
              HOST_FIELD(RightSource), HOST_FIELD(RightTarget), HOST_FIELD(LeftSource), HOST_FIELD(LeftTarget))

public:
    /// Bit flags that enable the pairs of source and target. Either hand writes the pair of `Both`.
    HOST_INNER_ENUM(TargetHands, None = 0, Both = 1, Right = 2, Left = 4)

    TargetHands TargetHand() const { return m_TargetHand; }

    /// Calls `Execute` once per grab.
    void OnSelectEntering(const Host::SelectEnterArgs& args);
    void OnSelectExiting() { m_IsSelectEntered = false; }

    /// Writes the enabled pairs of the interactor's hand. Does nothing for an interactor that is not a hand.
    void Execute(const Host::Ref<Host::Interactor>& interactor) const;

    Velin::ParamVelinValueTarget Source;
    Velin::ParamVelinValueWriteTarget Target;
    Velin::ParamVelinValueTarget RightSource;
    Velin::ParamVelinValueWriteTarget RightTarget;
    Velin::ParamVelinValueTarget LeftSource;
    Velin::ParamVelinValueWriteTarget LeftTarget;

private:
    TargetHands m_TargetHand = TargetHands::Both;

    bool m_IsSelectEntered = false;
};

}  // namespace Fennic::InteractableObject
