// Pictures, materials and fonts that differ from language to language:
//
//     class LocalizedMaterial : public Host::LocaleAssetBinder<Host::Material> {
//         HOST_TYPE(LocalizedMaterial, Host::LocaleAssetBinder<Host::Material>)
//     };
//
//     { "$type": "LocalizedMaterial", "m_reference": { "ja": "Title/Logo_ja", "en": "Title/Logo_en" },
//       "m_onAsset": [ { "to": "#logo", "call": "SetMaterial", "pass": true } ] }
#pragma once

#include "host/content/Assets.h"
#include "host/frame/RunSlot.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/services/Localisation.h"

#include <map>
#include <string>

namespace Host {

/// An asset for each locale, by the code of the locale.
template <class T>
using LocaleAssetRef = std::map<std::string, AssetRef<T>>;

/// Loads the asset of the selected locale, or that of the first one if it has none, and passes it to its event. Does so
/// again whenever the locale changes.
template <class T>
class LocaleAssetBinder : public Component {
    HOST_TYPE(LocaleAssetBinder<T>, Component, HOST_FIELD(m_reference), HOST_FIELD(m_onAsset))

public:
    void SetReference(LocaleAssetRef<T> reference) {
        m_reference = std::move(reference);
        Refresh();
    }

    AuthoredEvent<Ref<T>>& OnAsset() { return m_onAsset; }

protected:
    void OnCreated() override {
        Localisation::ChangedAsObservable().Subscribe([this] { Refresh(); }).AddTo(this);
        Refresh();
    }
    void OnDestroyed() override { Release(); }

private:
    void Refresh() { LoadAsync().Forget(); }

    Task<> LoadAsync() {
        const auto run = m_loading.Start(Lifetime());
        const AssetRef<T> wanted = Wanted();
        if (wanted.IsEmpty()) {
            co_return;
        }
        const AssetHandle<Ref<T>> handle = Assets::LoadAsync(wanted);
        const Ref<T> asset = co_await handle.Async(run.Token());
        Release();
        m_shown = handle;
        m_onAsset.Invoke(asset);
    }

    AssetRef<T> Wanted() const {
        const std::vector<Locale> locales = Localisation::Locales();
        for (const Locale& locale : {Localisation::Selected(), locales.empty() ? Locale() : locales.front()}) {
            if (const auto found = m_reference.find(locale.code); found != m_reference.end()) {
                return found->second;
            }
        }
        return {};
    }

    void Release() {
        if (const auto shown = std::exchange(m_shown, std::nullopt)) {
            shown->Release();
        }
    }

    LocaleAssetRef<T> m_reference;
    AuthoredEvent<Ref<T>> m_onAsset;
    std::optional<AssetHandle<Ref<T>>> m_shown;
    RunSlot m_loading;
};

}  // namespace Host
