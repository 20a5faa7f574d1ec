// The closing card after the credits. One component returns to the title, and one picks the card's picture at random.
#pragma once

#include "game/boot/localization/LocalizedAssetEvents.h"

namespace Fennic::Solvane::AfterEndCredit {

class TitleReturnProcessor final : public Host::Component {
    HOST_TYPE(TitleReturnProcessor, Host::Component, HOST_FIELD(fadeOutDuration), HOST_OPERATION(ReturnTitle))

public:
    /// Fades to black, recentres the headset and returns to the title, unless the game ends meanwhile. That cancels the
    /// running node, so nothing is saved at its end.
    void ReturnTitle() { ReturnTitleAsync().Forget(); }
    Host::Task<> ReturnTitleAsync();

protected:
    void OnCreated() override;

private:
    float fadeOutDuration = 2;  // seconds
};

/// Picks one of its materials at random when the scene starts, and gives it to the `LocalizedMaterialEvent`, which
/// loads it in the player's language. If the list is empty, that component keeps its own material.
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
