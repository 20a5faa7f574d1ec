// Interactors that accept only things with one of their tags; see InteractionTag.h. With `m_tagLimited` off they accept
// everything, and with it on and an empty list nothing. The template "Controls/Socket" is a socket to start from.
#pragma once

#include "game/interaction/sockets/InteractionTag.h"
#include "game/interaction/sockets/InteractorSelectionProcessor.h"
#include "host/interaction/SocketInteractor.h"
#include "host/interaction/TouchInteractor.h"

namespace Fennic::Solvane::Interaction {

/// Touches things as a hand does, but never takes one.
class InteractionTagFilteredHoverInteractor final : public Host::TouchInteractor {
    HOST_TYPE(InteractionTagFilteredHoverInteractor, Host::TouchInteractor, HOST_FIELD(m_tagLimited),
              HOST_FIELD(m_tagList))

public:
    bool CanHover(const Host::Ref<Host::Interactable>& interactable) const override;
    bool CanSelect(const Host::Ref<Host::Interactable>& /*interactable*/) const override { return false; }

protected:
    void OnCreated() override;

private:
    bool m_tagLimited = false;
    std::vector<Host::Ref<DataInteractionTag>> m_tagList;
    InteractorSelectionProcessor<IInteractionTag> m_impl;
};

/// Its "limited" events come before the ordinary ones, but only while its scene is being played. So a key that a scene
/// puts into its socket while it loads makes no sound.
class InteractionTagFilteredSocketInteractor final : public Host::SocketInteractor {
    HOST_TYPE(InteractionTagFilteredSocketInteractor, Host::SocketInteractor, HOST_FIELD(m_tagLimited),
              HOST_FIELD(m_tagList), HOST_FIELD(m_onHoverEnteredLimited), HOST_FIELD(m_onHoverExitedLimited),
              HOST_FIELD(m_onSelectEnteredLimited), HOST_FIELD(m_onSelectExitedLimited))

public:
    bool CanHover(const Host::Ref<Host::Interactable>& interactable) const override;
    bool CanSelect(const Host::Ref<Host::Interactable>& interactable) const override;

    /// Whether the engine is idle and the socket's scene is ready. For a scene that the engine does not manage, the
    /// current managed scene answers.
    bool IsSceneActive() const;

protected:
    void OnCreated() override;
    void OnHoverEntered(const Host::HoverEnterArgs& args) override;
    void OnHoverExited(const Host::HoverExitArgs& args) override;
    void OnSelectEntered(const Host::SelectEnterArgs& args) override;
    void OnSelectExited(const Host::SelectExitArgs& args) override;

private:
    template <class Args>
    void InvokeIfSceneActive(const Host::AuthoredEvent<Args>& event, const Args& args) const;

    bool m_tagLimited = false;
    std::vector<Host::Ref<DataInteractionTag>> m_tagList;
    Host::AuthoredEvent<Host::HoverEnterArgs> m_onHoverEnteredLimited;
    Host::AuthoredEvent<Host::HoverExitArgs> m_onHoverExitedLimited;
    Host::AuthoredEvent<Host::SelectEnterArgs> m_onSelectEnteredLimited;
    Host::AuthoredEvent<Host::SelectExitArgs> m_onSelectExitedLimited;
    InteractorSelectionProcessor<IInteractionTag> m_impl;
};

}  // namespace Fennic::Solvane::Interaction
