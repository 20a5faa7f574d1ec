// Shows the one variant of a thing that belongs to the language of the texts, such as a sign with painted letters:
//
//     { "$type": "LocaleBehaviourSynchronizer", "m_syncInfoList": [
//         { "language": "Japanese", "syncObjects": ["#signJa"] }, { "language": "English", "syncObjects": ["#sign"] },
//
// All nine languages need an entry, and several may share an object. It chooses when it starts, and does not follow a
// later change of language until `Reload` is called.
#pragma once

#include "game/boot/localization/LocaleInterfaces.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::Localization {

class LocaleBehaviourSynchronizer final : public Host::Component {
    HOST_TYPE(LocaleBehaviourSynchronizer, Host::Component, HOST_FIELD(m_syncInfoList),
              HOST_INJECT(m_textLocaleProvider), HOST_OPERATION(Reload), HOST_OPERATION(ValidateProperties))

public:
    struct SyncInfo {
        HOST_TYPE(SyncInfo, void, HOST_FIELD(language), HOST_FIELD(syncObjects))

        Language language = Language::Japanese;
        std::vector<Host::Ref<Host::SceneObject>> syncObjects;
    };

    /// Hides the variant that is shown, and shows that of the current language.
    void Reload();

    /// Throws `ArgumentException` when a language has no entry, or an entry names a missing object.
    void ValidateProperties() const;

protected:
    /// Switches nothing when the entries are not valid.
    void OnStarted() override;

private:
    /// The first entry of the language; null when there is none.
    const SyncInfo* FindLanguage(Language language) const;

    std::vector<SyncInfo> m_syncInfoList;
    Host::Ref<ITextLocaleProvider> m_textLocaleProvider;
    SyncInfo m_currentSyncInfo;
};

}  // namespace Fennic::Solvane::Localization
