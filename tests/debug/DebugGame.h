// Runs the whole program for tests of the debug tools. Tests use the controls by their names, wherever they are on the
// screen:
//
//     DebugGame game({.scene = "ShowroomFloor"});
//     game.Copy("Debug/Tabs/Rendering");             // one panel alone; `.hasDebugTools = true` brings all
//     game.Click("Height/Up");
//     EXPECT_EQ(game.TextOf("Height/Label"), "Height: 1.65 m");
#pragma once

#include "TestGame.h"
#include "app/playthrough/Words.h"
#include "host/content/Assets.h"
#include "host/objects/Clone.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/pointer/PointerRecord.h"
#include "host/pointer/Receivers.h"

namespace Fennic::Solvane {

struct EmptySaves {
    const TestContent saves{};
};

struct DebugGame : EmptySaves, TestGame {
    explicit DebugGame(const GameStart& start = {.scene = "ShowroomFloor"}) : TestGame(saves.Folder(), start) {}

    /// Copies a template to a place where it survives changes of scene, and waits until its lists are built.
    Host::Ref<Host::SceneObject> Copy(const std::string& address) {
        const auto handle = Host::Assets::CloneAsync(address, Velin::VelinManager::Instance()->Place());
        Wait(1);
        return handle.Value();
    }

    /// Clicks an active button or toggle, and runs two frames.
    void Click(std::string_view name) {
        Host::PointerRecord record;
        Get<Host::PointerClickReceiver>(name)->OnPointerClick(record);
        RunFrame();
        RunFrame();
    }

    template <class T>
    static Host::Ref<T> Get(std::string_view name) {
        const auto place = FindNamed(name);
        if (!place) {
            throw Host::MissingKeyException(fmt::format("No active object is named {}.", name));
        }
        return place->Self()->GetBelow<T>();
    }

    static std::string TextOf(std::string_view name) { return Get<Host::TextVisual>(name)->Text(); }

    /// Returns the names of an object's children, in order.
    static std::vector<std::string> NamesBelow(std::string_view name) {
        std::vector<std::string> names;
        for (const Host::Transform* const child : FindNamed(name)->Children()) {
            names.push_back(child->ObjectName());
        }
        return names;
    }
};

using Names = std::vector<std::string>;

}  // namespace Fennic::Solvane
