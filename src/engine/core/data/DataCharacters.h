// Everybody who can speak or appear in the story, by character index.
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/data/MergeableData.h"
#include "engine/core/data/ParamTranslation.h"
#include "foundation/data/ColorDefine.h"
#include "host/objects/AssetRef.h"
#include "host/objects/types/Type.h"

#include <string>

namespace Host {
class SceneObject;
}

namespace Fennic::Velin {

/// One character. Other code calls this type `DataCharacters::Param`.
class DataCharactersParam : public IMergeableDataParam {
    HOST_TYPE(DataCharactersParam, void, HOST_FIELD(Index), HOST_FIELD(IdentityName), HOST_FIELD(Status),
              HOST_FIELD(DisplayNames), HOST_FIELD(RefCharacter), HOST_FIELD(RefAvatar), HOST_FIELD(IsPernament),
              HOST_FIELD(LipsyncLanguage), HOST_FIELD(VoiceSourceOverride), HOST_FIELD(IsShowFullTextWindow),
              HOST_FIELD(IsApplyColorName), HOST_FIELD(ColorName), HOST_FIELD(AvatarEyeHeight),
              HOST_FIELD(AvatarPlayScale))

public:
    int MergeIndex() const override { return Index; }

    int Index = 0;
    std::string IdentityName;  // for authors
    DataStatusType Status = DataStatusType::FromEditor;
    ParamTranslation DisplayNames;
    Host::AssetRef<Host::SceneObject> RefCharacter;
    Host::AssetRef<Host::SceneObject> RefAvatar;  // while the player plays this character
    bool IsPernament = false;                     // the character's objects stay for as long as the engine runs
    Language LipsyncLanguage = Language::MAX;     // `MAX` follows the current voice language
    int VoiceSourceOverride = -1;                 // the character whose object emits the voice; -1 for its own
    bool IsShowFullTextWindow = true;
    bool IsApplyColorName = false;
    Host::Color ColorName = ColorDefine::White;
    float AvatarEyeHeight = 0;
    float AvatarPlayScale = 1;
};

class DataCharacters : public MergeableData<DataCharactersParam> {
    HOST_TYPE(DataCharacters, MergeableData<DataCharactersParam>)

public:
    using Param = DataCharactersParam;
};

}  // namespace Fennic::Velin
