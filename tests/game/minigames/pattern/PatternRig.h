// Runs the whole program in a scene with NPCs who offer a short pattern game. Their talks need no clicks:
//
//     PatternRig rig({{.id = 1}});
//     rig.Begin(1);
//     rig.Answer({0, 1});
//     rig.Answer({2});
//     rig.Finish();
//
// By default there are three buttons, three lives, and these two patterns.
#pragma once

#include "engine/characters/SubQuestManager.h"
#include "engine/commands/CommandStumble.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/state/VelinStateController.h"
#include "game/interaction/ControlRig.h"
#include "game/minigames/pattern/Banners.h"
#include "game/minigames/pattern/SubQuest001Behaviour.h"
#include "game/minigames/pattern/SubQuest001Game.h"
#include "game/minigames/pattern/views/SubQuest001BackPanel.h"
#include "game/minigames/pattern/views/SubQuest001Button.h"
#include "game/stealth_npc/npc/NPCTalkProcessor.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane::SubQuest {

using Phase = SubQuest001Game::Phase;
using Velin::VelinManager;

/// A row of the table of NPCs. Each talk is either "Talk", or "Stumble" for one that fails.
struct Row {
    int id = 1;
    // Table() puts this text inside an object and a comma after it, so it must be one or more
    // whole fields without braces, and not empty.
    std::string more = R"("IsInfinity": true)";  // further fields as JSON
    // This and the next two are names in the bank that Files() writes. A name that is not there,
    // such as "two" for "Two", gives an NPC who cannot play.
    std::string buttons = "ThreeLamps";
    std::string positions = "Row";
    std::string patterns = "Two";
    std::string before = "Talk";
    std::string won = "Talk";
};

// Hands the base class a scene with one spawner for each row, and content files made from the same
// rows. Begin() picks the NPC for the phase checks, the presses and the recording, so it must come
// before them.
class PatternRig : public Interaction::ControlRig {
public:
    /// Creates the NPCs, who stand two metres in front of the player.
    explicit PatternRig(const std::vector<Row>& rows)
        : ControlRig(Spawners(rows), Interaction::Device::Mouse, Files(rows)) {}

    // Inactive objects are searched too, so an NPC who is hidden or switched off is still found.
    static Host::Ref<SubQuest001Behaviour> Npc(int id) {
        return Named(fmt::format("NPC{}", id)).Self()->GetBelow<SubQuest001Behaviour>(Host::Inactive::Include);
    }

    /// Starts a talk with this NPC. From then on `Told` returns his talks, his sound events and the companion's lines.
    void Begin(int id) {
        // The order matters: Listen() reads from this NPC, and it must be in place before the talk
        // is requested or the first words would be lost.
        npc = Npc(id);
        Listen();
        npc->Processor->RequestTalk();
    }

    // False as long as there is no game, so it can be asked during the talks before and after. It
    // does need an NPC who still exists.
    bool IsIn(Phase phase) const { return npc->Game() && npc->Game()->CurrentPhase() == phase; }
    void RunTo(Phase phase) {
        // A phase that has already passed is awaited until it comes round again.
        RunUntil([&] { return IsIn(phase); });
    }

    // Calls the button's handler directly, without a pointer or hand, so a press can be made in
    // any phase.
    void Press(int button) const { npc->Buttons[button]->OnButtonTrigger({}); }
    void Release(int button) const { npc->Buttons[button]->OnButtonUnTrigger({}); }

    /// Waits until the player may answer, presses and releases these buttons, and waits until the answer is checked.
    void Answer(const std::vector<int>& buttons) {
        RunTo(Phase::Answer);
        // No frame passes between these calls, so the whole answer arrives before the game runs
        // on.
        for (const int button : buttons) {
            Press(button);
            Release(button);
        }
        // Without this wait a second Answer() could find the same phase still open and give its
        // presses to the old pattern.
        RunUntil([&] { return !IsIn(Phase::Answer); });
    }

    // The answers fit the pattern data "Two", the default of a Row. With other patterns this would
    // not be a win.
    void Win(int id) {
        Begin(id);
        Answer({0, 1});
        Answer({2});
        Finish();
    }

    /// Runs until the game and the talk have ended. Fails the test if they do not.
    void Finish() {
        using Mode = Velin::LocomotionController::ModeReserveType;
        // The flags are held by managers and not by the NPC, so this also works after he has been
        // destroyed. The last condition waits until no sequence keeps the player from moving,
        // which may outlast the other two.
        RunUntil([] {
            return !SubQuestManager::Instance()->IsSubQuestPlaying() && !SubQuestManager::Instance()->IsNPCTalking() &&
                   VelinManager::Locomotion()->ReservesLocomotion().Value() < int(Mode::NoMoveBySequence);
        });
    }

    /// Returns all that was recorded since the last call. A banner's start is "[Miss" and its end "]"; a line of the
    /// companion is "cat3"; talks have the names of their objects.
    std::string Told() { return std::exchange(m_told, ""); }

    // Set by Begin(), and empty once the NPC is destroyed.
    Host::Ref<SubQuest001Behaviour> npc;

private:
    // Adds the word to the record each time the event fires. A space goes before it unless the
    // record is empty or the word closes a banner: "[Miss" and then "]" become "[Miss]". The word
    // is copied into the handler, which outlives this call.
    template <class Event>
    void Note(Event& event, std::string word) {
        m_listening.Add(event.Add([this, word] { m_told += (m_told.empty() || word == "]" ? "" : " ") + word; }));
    }

    void Listen() {
        // Drops the handlers of the round before. Otherwise a second Begin() with the same NPC
        // would record each word twice.
        m_listening.Clear();
        m_told.clear();
        SubQuest001SoundEvent& sound = *npc->Sound();
        // Goes through the values of the enum, so a new kind of banner is recorded under its own
        // name without a change here. The banner holds member pointers that pick its two events
        // out of the sound events.
        for (const auto& [name, value] : HostNamesOf(CutInType()).Entries()) {
            const Banner& banner = *Banner::Of(static_cast<CutInType>(value));
            Note(sound.Cutin.*banner.onStart, fmt::format("[{}", name));
            Note(sound.Cutin.*banner.onEnd, "]");
        }
        // The hooks are looked up by field name: "Success" stands for the field OnSuccess. A hook
        // that is renamed must be renamed here as well.
        for (const std::string name :
             {"GameStart_Pre", "GameStart", "GameEnd_Success", "GameEnd_Failed", "GameEnd_Perfect", "Success",
              "SuccessTwice", "Failed", "FailedTwice", "LifeLost", "Cleanup", "CleanupAfter"}) {
            using Hook = SubQuest001SoundEvent::Hook;
            // The lookup gives a const reference, but adding a handler changes the event.
            Note(const_cast<Hook&>(ContentCheck::FieldOf<Hook>(sound.Game, "On" + name)), name);
        }
        Note(sound.Panel.OnBackPanelOpen, "open");
        Note(sound.Panel.OnBackPanelSuccessClose, "fade");
        Note(sound.Panel.OnBackPanelFailedClose, "close");
        // Subscribes to the talks that exist now, and each is recorded when it ends, not when it
        // starts.
        for (const auto& talk : npc->Processor->Place()->Child("Talks")->Self()->GetAllBelow<Talk>()) {
            m_listening.Add(talk->OnEndAsObservable().Subscribe([this, talk] {
                // Read at the moment the talk ends, when the variable holds the number of the
                // companion's line. With 3 in it, the word is "cat3".
                const int line = VelinManager::States()->LocalState().GetVariable(30000);
                m_told += (m_told.empty() ? "" : " ") +
                          (talk == npc->RurVoiceSequence ? fmt::format("cat{}", line) : talk->ObjectName());
            }));
        }
    }

    static std::string Spawners(const std::vector<Row>& rows) {
        // An object to start the list with, so that each NPC can be added with a comma in front.
        std::string list = R"({"$name": "Nothing"})";
        for (const Row& row : rows) {
            // Doubled braces come out as single ones, and {0} puts the same ID into the name and
            // the spawner. The half turn makes the NPC face the player.
            list += fmt::format(R"(, {{"$name": "NPC{0}", "$position": [0, 0, 2], "$rotation": [0, 180, 0],
                                      "$components": [{{"$type": "NPCSpawner", "List": "Players", "ID": {0}}}]}})",
                                row.id);
        }
        return list;
    }

    // Writes the table that the spawners look their IDs up in. The numbers of the companion's
    // lines differ from each other and from those in QuickSettings(), so a word such as "cat6"
    // shows which talk was played.
    static std::string Table(const std::vector<Row>& rows) {
        std::string list;
        for (const Row& row : rows) {
            list += fmt::format(R"({}{{"ID": {}, "Data": {{{}, "BankData": "Bank", "CommonDataName": "Quick",
                "DifficultyDataName": "Three", "ButtonDataName": "{}", "PositionDataName": "{}", "PatternDataName": "{}",
                "PreTalkData": "{}", "SuccessAfterTalkData": "{}", "GameOverAfterTalkData": "Talk",
                "ClearedTalkData": "Talk", "PreTalkData_Rur": 6, "SuccessAfterTalkData_Rur": 7,
                "GameOverAfterTalkData_Rur": 8, "ClearedTalkData_Rur": 9,
                "Holder": {{"IdleGlobalProp": "Velin/Props/Baker", "TalkingGlobalProp": "Velin/Props/Baker"}}}}}})",
                                list.empty() ? "" : ", ", row.id, row.more, row.buttons, row.positions, row.patterns,
                                row.before, row.won);
        }
        return R"({"m_table": [)" + list + "]}";
    }

    /// Returns settings in which every wait is only a few frames, except for that of the start banner.
    static std::string QuickSettings() {
        std::string times;
        // The type must be registered before its fields can be listed.
        Host::Types().Add<SubQuest001CommonData::Timing>();
        SubQuest001CommonData::Timing timing;
        // Sets each field of the timing to 0.03 by its name, so a field added later is shortened
        // too.
        Host::TypeOf(timing).ForEachField(&timing, [&](const Host::Field& field, void*) {
            times += fmt::format(R"({}"{}": 0.03)", times.empty() ? "" : ", ", field.name);
        });
        // Each reaction has a single line, so there is no choice to be made and the record can be
        // foretold: 1 for a success, 2 when time is up, 3 for a miss, 4 for a won game and 5 for a
        // lost one.
        return R"({"PlayerOffsetZ": 1.5, "PlayerOffsetY": -0.1, "ButtonPositionBasicDistance": 0.6,
                   "ButtonPositionRange": [30, 20], "Voices": {"SuccessReaction": [1], "TimeupReaction": [2],
                   "MissReaction": [3], "ClearReaction": [4], "GameOverReaction": [5]}, "TimingData": {)" +
               times + "}}";
    }

    static std::vector<Edit> Files(const std::vector<Row>& rows) {
        // Makes the command known by name, since the talk "Stumble" refers to it in its "$type".
        Host::Types().Add<CommandStumble>();
        // The assets refer to each other by address: the list of players names "Table", the rows
        // name entries of "Bank", and the bank leads to the data. Some are unfit to play on
        // purpose, such as "None" without patterns and "Gap" with an empty second one.
        const struct {
            std::string address, type, text;
        } assets[] = {
            {"Players", "SubQuest001NPCList",
             R"({"Prefab": "PatternGame/Player", "Instantiatable": true, "m_dataTable": "Table"})"},
            {"Table", "SubQuest001NPCTable", Table(rows)},
            {"Talk", "DataSequenceMinimal", R"({"m_commandList": [{"$type": "CommandWaitFrame", "FrameCount": 5}]})"},
            {"Stumble", "DataSequenceMinimal", R"({"m_commandList": [{"$type": "CommandStumble"}]})"},
            {"Quick", "SubQuest001CommonData", QuickSettings()},
            {"Seven", "SubQuest001ButtonData", R"({"EnableButtons": [{}, {}, {}, {}, {}, {}, {}]})"},
            {"Two", "SubQuest001PatternData", R"({"Patterns": [
                {"AnswerTime": 1, "Patterns": [{"ButtonIndex": 0}, {"ButtonIndex": 1}]},
                {"AnswerTime": 1, "Patterns": [{"ButtonIndex": 2}]}]})"},
            {"Timeless", "SubQuest001PatternData",
             R"({"Patterns": [{"AnswerTime": 0, "Patterns": [{"DelaySeconds": 0}]}]})"},
            {"None", "SubQuest001PatternData", "{}"},
            {"Gap", "SubQuest001PatternData", R"({"Patterns": [{"Patterns": [{}]}, {}]})"},
            {"Bank", "SubQuest001BankData", R"({
                "CommonData": [{"Name": "Quick", "Element": "Quick"}],
                "DifficultyData": [{"Name": "Three", "Element": "PatternGame/ThreeLives"}],
                "ButtonData": [{"Name": "ThreeLamps", "Element": "PatternGame/ThreeLamps"},
                               {"Name": "SixLamps", "Element": "PatternGame/SixLamps"},
                               {"Name": "Seven", "Element": "Seven"}],
                "PositionData": [{"Name": "Row", "Element": "PatternGame/Row"},
                                 {"Name": "TwoRows", "Element": "PatternGame/TwoRows"}],
                "PatternData": [{"Name": "Two", "Element": "Two"}, {"Name": "Timeless", "Element": "Timeless"},
                                {"Name": "None", "Element": "None"}, {"Name": "Gap", "Element": "Gap"},
                                {"Name": "AllSix", "Element": "PatternGame/AllSix"}]})"},
        };
        // Puts the short talk in place of a sequence that the player's own file refers to.
        std::vector<Edit> edits{{"pattern_game/player.json", "Velin/Sequences/110255", "Talk"}};
        std::string catalogue;
        for (const auto& [address, type, text] : assets) {
            // There is no text to search for here, so the edit supplies the content of the whole
            // file.
            edits.push_back({"players/" + address + ".json", "", text});
            // The first entry opens the list with a bracket and the others begin with a comma. The
            // closing bracket is added after the loop.
            catalogue += fmt::format(R"({0}{{"address": "{1}", "file": "{1}.json", "type": "{2}"}})",
                                     catalogue.empty() ? "[" : ", ", address, type);
        }
        edits.push_back({"players/catalogue.json", "", catalogue + "]"});
        return edits;
    }

    using Talk = Velin::SequenceComponentScriptable;

    // The handlers write to this rig's record, and Listen() replaces them for each round.
    Host::SubscriptionGroup m_listening;
    std::string m_told;
};

}  // namespace Fennic::Solvane::SubQuest
