// Shows the variant of an object that belongs to the language of the texts, such as a sign with painted letters:
//
//     { "$type": "LocaleBehaviourSynchronizer", "m_syncInfoList": [
//         { "language": "Japanese", "syncObjects": ["#signJa"] }, { "language": "English", "syncObjects": ["#sign"] },
//
// All nine languages need an entry, and several may share an object. The variant is chosen when the component starts.
// After a later change of language, call `Reload`.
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

    /// Hides the shown variant, and shows the one for the current language.
    void Reload();

    /// Throws `ArgumentException` when a language has no entry, or an entry names a missing object.
    void ValidateProperties() const;

protected:
    /// Shows the variant of the current language. Changes nothing if the entries are not valid.
    void OnStarted() override;

private:
    /// Returns the first entry of the language, or null if there is none.
    const SyncInfo* FindLanguage(Language language) const;

    std::vector<SyncInfo> m_syncInfoList;
    Host::Ref<ITextLocaleProvider> m_textLocaleProvider;
    SyncInfo m_currentSyncInfo;
};

}  // namespace Fennic::Solvane::Localization
