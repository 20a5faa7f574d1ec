// The small components that serve the prologue's case: its hand panels, its barrier, and its windows' texts.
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

/// A panel that feels only the named hand. `Both` admits every interactor, and `None` no one.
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

/// Lets a clip animate "_BaseColor" of the visual beside it. The material gets the colour in linear space.
class ColorParamaters final : public Host::Component {
    HOST_TYPE(ColorParamaters, Host::Component, HOST_FIELD(m_BaseColor))

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Host::Color m_BaseColor;
    Host::Ref<Host::Material> m_Material;  // the visual's own copy, which goes with the visual
};

/// Lets a text be culled once it has been laid out: two frames after the call.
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
