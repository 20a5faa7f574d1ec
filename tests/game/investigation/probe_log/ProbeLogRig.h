// Runs the whole program in an empty scene. The story's case is in the log, and its four items are in the log's box:
//
//     ProbeLogRig rig;
//     rig.OpenAt("moon", "lamp");
//     rig.Touch("lamp");
//     EXPECT_EQ(rig.Opened(), "lamp");
//
// The player has a headset. He knows all subjects and descriptions, unless the test turns their switches off.
#pragma once

#include "game/inventory/InventoryRig.h"
#include "game/inventory/info_menu/MainMenuController.h"
#include "game/investigation/probe_log/facts/FactItemInfo.h"
#include "game/investigation/probe_log/facts/ProbeLogMessageDispatcher.h"
#include "game/investigation/probe_log/popup/ObjSubjectPopup.h"
#include "game/investigation/probe_log/window/ProbeLogWindow.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

inline constexpr int Wick = 110280;
inline constexpr int Fur = 110281;
inline constexpr int Shard = 110380;
inline constexpr int Dust = 120180;

/// Moves the cat below the window, which takes her fur as its first fact, and the wick as its second.
inline const std::vector<Edit> CatBelowTheWindow{
    {"case/subjects.json", R"("cat", "Parent": "moon", "DiagramId": "moon", "Order": 3, "DisplaySize": "Medium")",
     R"("cat", "Parent": "window", "DiagramId": "moon", "Order": 0, "DisplaySize": "Small")"},
    {"case/fact_combinations.json", R"("SubjectId": "cat")", R"("SubjectId": "window")"},
    {"case/fact_combinations.json", R"("Priority": 0, "SaveIndex": 120381)", R"("Priority": 1, "SaveIndex": 120381)"}};

class ProbeLogRig : public Interaction::ControlRig {
public:
    using Inventory = Solvane::Inventory::InventoryRig;

    explicit ProbeLogRig(std::vector<Edit> edits = {})
        : ControlRig("{}", Interaction::Device::Headset, std::move(edits)) {
        Switch({Wick, Fur, Shard, Dust, 120330, 120331, 120340, 120341, 120342, 120343, 120344, 120345, 120346});
        for (int description = 120360; description < 120370; ++description) {
            Switch({description});
        }
        const auto rebuild = Inventory::Manager().InitInventoryAsync();
        RunUntil([&] { return rebuild.IsDone(); });
    }

    // ---- Finding ----

    static InfoMenu::MainMenuController& Menu() { return *The<InfoMenu::MainMenuController>(); }
    static InfoMenu::ProbeLogWindow& Window() { return *The<InfoMenu::ProbeLogWindow>(); }
    static ProbeLogMessageDispatcher& Dispatcher() { return *The<ProbeLogMessageDispatcher>(); }
    static ObjSubjectPopup& Popup(const std::string& id) { return *The<ObjSubjectPopup>("Subject-" + id); }
    static bool IsOn(int fileSwitch) { return Velin::VelinManager::States()->GetFileSwitch(fileSwitch); }

    /// Returns the ids of the subjects for which `test` is true, sorted.
    static std::string Subjects(const std::function<bool(const ObjSubjectPopup&)>& test = &ObjSubjectPopup::IsShown) {
        std::set<std::string> ids;
        for (const auto& popup : Host::SceneObject::FindAll<ObjSubjectPopup>()) {
            if (test(*popup)) {
                ids.insert(popup->Id());
            }
        }
        return fmt::format("{}", fmt::join(ids, " "));
    }

    static std::string Opened() { return Subjects(&ObjSubjectPopup::IsOpened); }
    static std::string Selected() {
        return Subjects([](const ObjSubjectPopup& popup) { return popup.SelectionDegree() == 0; });
    }

    /// Returns where the item's model is, in the words of `InventoryRig`, followed by ", hidden" if it is not drawn.
    static std::string Find(int item) {
        const auto info = Inventory::ObjectsOf(item, true).at(0)->Get<FactItemInfo>();
        return Inventory::ModelOf(item) + (info->MeshList().at(0)->IsEnabled() ? "" : ", hidden");
    }

    /// Expects that the errors in the log since the last call contain this text.
    void ExpectError(const std::string& text) {
        EXPECT_TRUE(errors.contains(text)) << errors;
        errors.clear();
        Play("error: " + text);
    }

    // ---- Doing ----

    static void Switch(std::initializer_list<int> fileSwitches, bool isOn = true) {
        for (const int index : fileSwitches) {
            Velin::VelinManager::States()->SetFileSwitch(index, isOn);
        }
    }

    /// Opens the menu, and waits until everything in it has stopped moving.
    void OpenMenu() {
        Menu().Open();
        Wait(1.5);
    }

    void OpenAt(std::string diagram, std::string subject) {
        Window().SetOpenTarget(std::move(diagram), std::move(subject));
        OpenMenu();
    }

    /// Touches the object with the right palm, and moves the hand away again.
    void Tap(std::string_view name) {
        PutHand(Named(name).Position());
        PutHand(Away);
    }

    void Touch(const std::string& subject) {
        Tap("Subject-" + subject);
        Wait(0.8);
    }

    void Take(int item, Host::Hand hand = Host::Hand::Right) {
        PutHand(Inventory::ObjectsOf(item, true).at(0)->Place()->Position(), hand);
        Play(hand == Host::Hand::Left ? "grip: left" : "grip: right");
    }

    /// Keeps the hand on the subject, which may move meanwhile.
    void HoldAt(const std::string& subject, double seconds, Host::Hand hand = Host::Hand::Right) {
        for (int frame = 0; frame < Host::Round(seconds / ExactFrame); ++frame) {
            PutHand(Popup(subject).NodeTransform()->Position(), hand, 1);
        }
    }

    void LetGo() {
        Play("let go: right");
        PutHand(Away);
        Wait(0.2);
    }

    void Combine(int item, const std::string& subject) {
        Take(item);
        HoldAt(subject, 1.5);
        LetGo();
    }
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
