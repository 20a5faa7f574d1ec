// Components that fade the hands of the current avatar by capping their alpha on one channel. Without an avatar they do
// nothing.
#pragma once

#include "engine/player/avatar/AvatarDefine.h"
#include "host/interaction/Interactor.h"
#include "platform/VRDefine.h"

namespace Fennic::Solvane::Interaction {

/// Hides a hand while it holds something, unless that thing's `IHandStateProvider` says `Enable`.
class AvatarHandVisibleController final : public Host::Component {
    HOST_TYPE(AvatarHandVisibleController, Host::Component, HOST_FIELD(m_Interactor), HOST_FIELD(m_HandType),
              HOST_FIELD(m_ShouldForce), HOST_FIELD(m_AlphaType), HOST_FIELD(m_IgnoreHoverExit))

protected:
    void OnCreated() override;

private:
    void OnSelectEntered(const Host::SelectEnterArgs& args) const;
    void SetCap(float maxAlpha) const;

    Host::Ref<Host::Interactor> m_Interactor;
    Platform::VRDefine::HandType m_HandType = Platform::VRDefine::HandType::Left;
    bool m_ShouldForce = false;  // the hand disappears and returns at once instead of fading
    Velin::AlphaType m_AlphaType = Velin::AlphaType::Type_Invalid;
    bool m_IgnoreHoverExit = false;  // false also shows the hand whenever it stops touching something
};

/// Lets authored events and animations limit the alpha of a hand.
class AvatarHandDissolver final : public Host::Component {
    HOST_TYPE(AvatarHandDissolver, Host::Component, HOST_FIELD(m_handType), HOST_FIELD(m_shouldForce),
              HOST_FIELD(m_alphaType), HOST_OPERATION(SetHandAlpha))

public:
    /// Sets the highest alpha that the hand may have, from 0 to 1. A negative value removes the limit.
    void SetHandAlpha(float value);

private:
    Platform::VRDefine::HandType m_handType = Platform::VRDefine::HandType::Left;
    bool m_shouldForce = false;
    Velin::AlphaType m_alphaType = Velin::AlphaType::Type_Invalid;
};

}  // namespace Fennic::Solvane::Interaction
