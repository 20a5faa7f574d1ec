// Hands a material, font or sprite of the selected locale to an authored event, and again whenever the locale changes:
//
//     { "$type": "LocalizedMaterialEvent", "m_reference": { "ja": "Title/Logo_ja", "en": "Title/Logo_en" },
//       "m_onAsset": [ { "to": "#logo", "call": "SetMaterial", "pass": true } ] }
#pragma once

#include "host/panel/Font.h"
#include "host/picture/materials/Material.h"
#include "host/picture/visuals/Sprite.h"
#include "host/services/LocaleAsset.h"

namespace Fennic::Solvane::Localization {

class LocalizedMaterialEvent final : public Host::LocaleAssetBinder<Host::Material> {
    HOST_TYPE(LocalizedMaterialEvent, Host::LocaleAssetBinder<Host::Material>)
};

class LocalizedFontEvent final : public Host::LocaleAssetBinder<Host::Font> {
    HOST_TYPE(LocalizedFontEvent, Host::LocaleAssetBinder<Host::Font>)
};

class LocalizedSpriteEvent final : public Host::LocaleAssetBinder<Host::Sprite> {
    HOST_TYPE(LocalizedSpriteEvent, Host::LocaleAssetBinder<Host::Sprite>)
};

}  // namespace Fennic::Solvane::Localization
