// Runs the whole program with the archive unlocked, and a simple window in place of the probe log:
//
//     InfoMenuRig rig;
//     rig.OpenOn("ArchivePanel");
//     EXPECT_EQ(rig.ShownPapers(), "120190 110390 110290 120290");
#pragma once

#include "game/inventory/InventoryRig.h"
#include "game/inventory/archive/ArchiveDtoManager.h"
#include "game/inventory/archive/window/ArchiveElement.h"
#include "game/inventory/archive/window/ArchiveWindow.h"
#include "game/inventory/info_menu/MainMenuController.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane::UI::InfoMenu {

using Archive::Presentation::UIView::Infra::ArchiveElement;
using Archive::Presentation::UIView::Infra::ArchiveWindow;
using Velin::VelinManager;

/// A test window. It shows its content, and opens, refuses or fails one frame later.
class PlainWindow final : public BaseMainMenuWindow {
    HOST_TYPE(PlainWindow, BaseMainMenuWindow)

public:
    enum class Mood { Opens, Refuses, Fails };

    Host::Task<> OpenAsync(bool isForce, Host::CancellationToken token) override {
        m_content->SetActive(true);
        co_await Host::NextFrame(token);
        if (mood == Mood::Fails) {
            throw Host::Exception("Out of order");
        }
        if (mood == Mood::Opens) {
            co_await BaseMainMenuWindow::OpenAsync(isForce, token);
        }
    }

    Mood mood = Mood::Opens;

private:
    void OnCreated() override {
        m_content = Host::SceneObject::Create("PlainLog", Place());
        m_content->SetActive(false);
    }
};

class InfoMenuRig : public Inventory::InventoryRig {
public:
    explicit InfoMenuRig(std::vector<Edit> edits = {}, const std::string& moreObjects = "{}")
        : InventoryRig(std::move(edits), moreObjects) {
        Host::Types().Add<PlainWindow>();
        log = Host::SceneObject::Create("Window")->Add<PlainWindow>();
        using Window = Host::Ref<BaseMainMenuWindow>;
        const auto& panel = ContentCheck::FieldOf<Host::Ref<MenuPanel>>(InfoMenu(), "m_probeLogMenuPanel");
        const_cast<Window&>(ContentCheck::FieldOf<Window>(*panel, "m_mainMenuWindow")) = log;
        VelinManager::States()->SetFileSwitch(1099, true);
    }

    static MainMenuController& InfoMenu() { return *The<MainMenuController>(); }
    static ArchiveWindow& Window() { return *The<ArchiveWindow>(); }
    static auto& Papers() { return *The<Archive::Domain::Service::Infra::ArchiveDtoManager>(); }

    /// Opens the menu if it is closed, and then the window of this panel.
    void OpenOn(std::string_view panel) {
        if (!InfoMenu().IsOpen()) {
            InfoMenu().Open();
            Wait(0.1);
        }
        The<MenuPanel>(panel)->TryOpenWindow();
        Wait(0.6);
    }

    /// Return the first letters of the visible window contents, and of the panels with a padlock.
    static std::string ShownWindows() { return Found({"PlainLog", "ArchiveWindow/Archive", "StatusWindow/Status"}); }
    static std::string Padlocks() {
        return Found({"ProbeLogPanel/Face/Padlock", "ArchivePanel/Face/Padlock", "StatusPanel/Face/Padlock"});
    }

    static std::string ShownPapers() {
        std::vector<int> indices;
        for (const auto& element : Host::SceneObject::FindAll<ArchiveElement>()) {
            indices.push_back(element->GetArchiveDto()->Entity.Index());
        }
        return fmt::format("{}", fmt::join(indices, " "));
    }

    static Archive::ArchiveDto& Paper(int index) {
        return **std::ranges::find(Papers().Catalogue(), index, [](const auto& each) { return each->Entity.Index(); });
    }

    Host::Ref<PlainWindow> log;

private:
    /// Returns the first letters of those names that an active object has.
    static std::string Found(std::initializer_list<std::string_view> names) {
        std::string letters;
        for (const std::string_view name : names) {
            letters += FindNamed(name) ? name.substr(0, 1) : "";
        }
        return letters;
    }
};

}  // namespace Fennic::Solvane::UI::InfoMenu
