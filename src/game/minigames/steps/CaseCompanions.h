// Small components that the prologue's case uses for its hand panels, its barrier, and the texts of its windows.
#pragma once

#include "host/base/Color.h"
#include "host/frame/Task.h"
#include "host/interaction/SimpleInteractable.h"
#include "platform/VRDefine.h"

namespace Host {
class Material;
class TextVisual;
}  // namespace Host

namespace Fennic::Solvane::StateSequence {

/// A panel that only the given hand can hover. With `Both`, every interactor can; with `None`, none can.
class ActivationPanelInteractable100100 final : public Host::SimpleInteractable {
    HOST_TYPE(ActivationPanelInteractable100100, Host::SimpleInteractable, HOST_FIELD(TargetHandType))

public:
    bool IsHoverableBy(const Host::Ref<Host::Interactor>& interactor) const override;

    Platform::VRDefine::HandType TargetHandType = Platform::VRDefine::HandType::Left;
};

/// Spins its object about its own vertical axis.
class CasebarrierRotation final : public Host::Component {
    HOST_TYPE(CasebarrierRotation, Host::Component, HOST_FIELD(RotationSpeed), HOST_FIELD(RotationSpeedRate))

public:
    float RotationSpeed = 36;     // in degrees per second
    float RotationSpeedRate = 1;  // a factor on that, for clips to animate

protected:
    void OnFrame() override;
};

/// Lets an animation clip change the "_BaseColor" of the visual on the same object. The colour is converted to linear
/// space.
class ColorParamaters final : public Host::Component {
    HOST_TYPE(ColorParamaters, Host::Component, HOST_FIELD(m_BaseColor))

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Host::Color m_BaseColor;
    Host::Ref<Host::Material> m_Material;  // a copy that belongs to the visual
};

/// Enables culling for a text once it has been laid out, which is two frames after the call.
class TutorialTextCulling final : public Host::Component {
    HOST_TYPE(TutorialTextCulling, Host::Component, HOST_FIELD(TextMesh1), HOST_FIELD(TextMesh2),
              HOST_OPERATION(Culling1), HOST_OPERATION(Culling2))

public:
    void Culling1() { CullAsync(TextMesh1).Forget(); }
    void Culling2() { CullAsync(TextMesh2).Forget(); }

    Host::Ref<Host::TextVisual> TextMesh1;
    Host::Ref<Host::TextVisual> TextMesh2;

private:
    Host::Task<> CullAsync(Host::Ref<Host::TextVisual> text);
};

}  // namespace Fennic::Solvane::StateSequence
