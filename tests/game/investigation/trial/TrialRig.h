// Runs the whole program with a headset, in a scene with objects of a trial and a sequence with a general interaction:
//
//     TrialRig rig(R"({"$template": "Hearing/Board", "$id": "prop"})", FactTable("Start"));
//
// The commands act on the object "#prop". After them the sequence waits for interactions in a loop, and `Codes()`
// returns those that the player has started.
#pragma once

#include "engine/core/hub/VelinManager.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/state/VelinStateController.h"
#include "game/interaction/ControlRig.h"

namespace Fennic::Velin::Props::Inspection {

using Solvane::Edit;
using Solvane::FindNamed;

/// Returns a command for "#prop" as JSON, followed by a comma.
inline std::string OnProp(std::string_view type, std::string_view fields = "") {
    return fmt::format(R"({{"$type": "{}", "TargetEntities": [{{"Type": "Processor", "PrimaryIndex": 0}}]{}{}}},)",
                       type, fields.empty() ? "" : ", ", fields);
}

inline std::string FactTable(std::string_view mode, std::string_view argument = "") {
    return OnProp("CommandFactTable", fmt::format(R"("Mode": "{}", "ArgumentString": "{}")", mode, argument));
}

class TrialRig : public Solvane::Interaction::ControlRig {
public:
    TrialRig(const std::string& objects, const std::string& commands, std::vector<Edit> edits = {})
        : ControlRig(objects + R"(, {"$name": "Story", "$components": [
              {"$type": "SequenceComponentEmbed", "m_objectReferences": ["#prop"], "m_commands": [)" +
                         commands + R"(
                {"$type": "CommandInteractionGeneral", "IsLoop": true},
                {"$type": "CommandWaitFrame", "FrameCount": 5},
                {"$type": "CommandLogicEndBlock"}]}]})",
                     Solvane::Interaction::Device::Headset, std::move(edits)),
          m_listening(General().ModeChangedAsObservable().Subscribe([this](InteractionProcessMode mode) {
              if (mode == InteractionProcessMode::PausedForSequence) {
                  m_codes.push_back(General().LastInteractedIndex());
              }
          })) {}

    static VelinStateController& States() { return *VelinManager::States(); }
    static InteractionGeneralController& General() { return *VelinManager::Interaction()->General(); }

    /// Starts the sequence from its beginning, and runs it for a second.
    void StartStory() {
        General().ForceEnd();
        RunUntil([this] { return HasStoryEnded(); });
        m_story = The<BaseSequenceComponent>("Story")->PlayAsync();
        Wait(1);
    }
    bool HasStoryEnded() const { return m_story.IsDone(); }

    /// Returns the indices of the interactions since the last call.
    std::vector<int> Codes() { return std::exchange(m_codes, {}); }

    /// Expects exactly one error in the log, with this text, now or within `seconds`.
    void ExpectError(const std::string& text, double seconds = 0.1) {
        Play(fmt::format("error: {}\nwait: {}", text, seconds));
        EXPECT_EQ(std::exchange(errors, ""), text + "\n");
    }

private:
    Host::AnyTask m_story;
    std::vector<int> m_codes;
    Host::Subscription m_listening;
};

}  // namespace Fennic::Velin::Props::Inspection
