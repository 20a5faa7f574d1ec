// The column of a trial's topics. A sequence drives it by `CommandTrialTopicSetter`, or by the save file: the variable
// `INDEX_TRIAL_MISSION` is the current topic, and a topic is solved when one of its switches goes on.
//
// The boards follow changes only, and begin with no topic current and none solved. So declare the variable with the
// initial value -1, and turn the switches off before the trial. A topic without a board is logged and skipped.
#pragma once

#include "engine/entities/BaseEntityProp.h"
#include "game/investigation/trial/TrialTopicArgs.h"
#include "host/picture/visuals/Sprite.h"

#include <string>
#include <vector>

namespace Fennic::Velin::Props::Inspection {

class TrialGuideHUD;
class TrialHudArranger;

/// One way to solve a topic.
struct TopicData {
    HOST_TYPE(TopicData, void, HOST_FIELD(Memo), HOST_FIELD(GameFlgIndex), HOST_FIELD(LocalizedStringId))

    std::string Memo;               // for authors only, here and below
    int GameFlgIndex = 0;           // the file switch that marks it
    std::string LocalizedStringId;  // the topic's text from then on
};

/// One topic.
struct HudData {
    HOST_TYPE(HudData, void, HOST_FIELD(Memo), HOST_FIELD(InitLocalizedStringId), HOST_FIELD(Thumbnail),
              HOST_FIELD(TopicDataList))

    std::string Memo;
    std::string InitLocalizedStringId;  // its text until it is solved
    Host::Ref<Host::Sprite> Thumbnail;
    std::vector<TopicData> TopicDataList;
};

class TrialTopicPreset final : public Host::Object {
    HOST_TYPE(TrialTopicPreset, Host::Object, HOST_FIELD(HudDataList))

public:
    std::vector<HudData> HudDataList;  // in the order of the boards
};

class TrialTopicControlProp final : public BaseEntityProp {
    HOST_TYPE(TrialTopicControlProp, BaseEntityProp, HOST_FIELD(m_presetAddress), HOST_FIELD(m_guideHUD),
              HOST_FIELD(m_hudArranger))

public:
    /// The string table of all topic texts.
    static constexpr const char* NAME_TABLE_KEY = "Ch01_Trial_Topic";

protected:
    void OnEntityPropAwake() override { SetUpAsync().Forget(); }

private:
    Host::Task<> SetUpAsync();
    void Listen();
    void OnSwitchedOn(int index);
    void OnMessage(const TrialTopicArgs& message);

    void OnActivate(int hudIndex);
    void OnComplete(int hudIndex, const std::string& id);
    bool UpdateTopic(int index, bool isSolved, const std::string& id, const Host::Ref<Host::Sprite>& sprite);
    void ShowCurrentTopic(int index);

    std::string m_presetAddress;  // of a `TrialTopicPreset`
    std::vector<Host::Ref<TrialGuideHUD>> m_guideHUD;
    Host::Ref<TrialHudArranger> m_hudArranger;

    Host::Ref<TrialTopicPreset> m_preset;
};

}  // namespace Fennic::Velin::Props::Inspection
