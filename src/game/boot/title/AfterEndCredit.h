// The closing card after the credits: the choice of its picture, and the way from it back to the title.
#pragma once

#include "game/boot/localization/LocalizedAssetEvents.h"

namespace Fennic::Solvane::AfterEndCredit {

class TitleReturnProcessor final : public Host::Component {
    HOST_TYPE(TitleReturnProcessor, Host::Component, HOST_FIELD(fadeOutDuration), HOST_OPERATION(ReturnTitle))

public:
    /// Fades to black, recentres the headset and returns to the title. That cancels the running node, so nothing is
    /// saved at its end.
    void ReturnTitle() { ReturnTitleAsync().Forget(); }
    Host::Task<> ReturnTitleAsync();

protected:
    void OnCreated() override;

private:
    float fadeOutDuration = 2;  // seconds
};

/// Hands one of its materials, drawn at random when the scene starts, to the component that loads it in the player's
/// language. Without any, that component keeps its own.
class LocalizeRandomRenderer final : public Host::Component {
    HOST_TYPE(LocalizeRandomRenderer, Host::Component, HOST_FIELD(m_localizedMaterialEvent),
              HOST_FIELD(m_localizedMaterials))

protected:
    void OnStarted() override;

private:
    Host::Ref<Localization::LocalizedMaterialEvent> m_localizedMaterialEvent;
    std::vector<Host::LocaleAssetRef<Host::Material>> m_localizedMaterials;
};

}  // namespace Fennic::Solvane::AfterEndCredit
