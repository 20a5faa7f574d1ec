// The engine's database: its settings, and the tables of all characters, switches and variables. The hub loads it once:
//
//     co_await database->LoadAllDataAsync();
//     const auto guide = database->Characters->DictParams->Find(1);
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/data/BaseDataGameStates.h"
#include "engine/core/data/DataCharacters.h"
#include "host/frame/Task.h"
#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <string>
#include <vector>

namespace Fennic::Velin {

class DataAnimationCharaID;
class DataAnimations;

class DataVelin : public Host::Object {
    HOST_TYPE(DataVelin, Host::Object, HOST_FIELD(LabelRefCharacters), HOST_FIELD(LabelRefGlobalSwitches),
              HOST_FIELD(LabelRefFileSwitches), HOST_FIELD(LabelRefLocalSwitches), HOST_FIELD(LabelRefEvtSwitches),
              HOST_FIELD(LabelRefGlobalVariables), HOST_FIELD(LabelRefFileVariables),
              HOST_FIELD(LabelRefLocalVariables), HOST_FIELD(LabelRefEvtVariables), HOST_FIELD(RefAnimations),
              HOST_FIELD(RefAnimationCharaID), HOST_FIELD(SequenceNewGame), HOST_FIELD(m_worldScale),
              HOST_FIELD(m_textLanguages), HOST_FIELD(m_voiceLanguages), HOST_FIELD(m_defaultLanguageOnNoData),
              HOST_FIELD(m_extraDataList))

public:
    /// Loads all tables. The parts that carry the same label are merged into one table, and stay loaded for good. If a
    /// part cannot be loaded, this fails and keeps the tables that were finished before.
    Host::Task<> LoadAllDataAsync();

    float WorldScale() const { return m_worldScale; }

    /// The languages that the story offers, and the default for devices set to none of them.
    const std::vector<Language>& TextLanguages() const { return m_textLanguages; }
    const std::vector<Language>& VoiceLanguages() const { return m_voiceLanguages; }
    Language DefaultLanguageOnNoData() const { return m_defaultLanguageOnNoData; }

    /// Returns the entry at `index` of the extra data; empty past the end of the list.
    Host::Ref<Host::Object> GetExtraData(int index) const;

    std::string LabelRefCharacters;
    std::string LabelRefGlobalSwitches;
    std::string LabelRefFileSwitches;
    std::string LabelRefLocalSwitches;
    std::string LabelRefEvtSwitches;
    std::string LabelRefGlobalVariables;
    std::string LabelRefFileVariables;
    std::string LabelRefLocalVariables;
    std::string LabelRefEvtVariables;
    Host::Ref<DataAnimations> RefAnimations;              // without it, nobody has any motions
    Host::Ref<DataAnimationCharaID> RefAnimationCharaID;  // without it, every character index is its own animation id
    int SequenceNewGame = -1;

    // Empty until they are loaded.
    Host::Ref<DataCharacters> Characters;
    Host::Ref<DataGameSwitches> GlobalSwitches;
    Host::Ref<DataGameSwitches> FileSwitches;
    Host::Ref<DataGameSwitches> LocalSwitches;
    Host::Ref<DataGameSwitches> EvtSwitches;
    Host::Ref<DataGameVariables> GlobalVariables;
    Host::Ref<DataGameVariables> FileVariables;
    Host::Ref<DataGameVariables> LocalVariables;
    Host::Ref<DataGameVariables> EvtVariables;

private:
    float m_worldScale = 1.7f;
    std::vector<Language> m_textLanguages;
    std::vector<Language> m_voiceLanguages;
    Language m_defaultLanguageOnNoData = Language::English;
    std::vector<Host::Ref<Host::Object>> m_extraDataList;
};

}  // namespace Fennic::Velin
