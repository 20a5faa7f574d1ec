#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"
#include "host/objects/TypeRegistry.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

std::string told;

class Teller : public Component {
    HOST_TYPE(Teller, Component)

public:
    std::function<void()> onCreated;
    std::function<void()> onFrame;

protected:
    void OnCreated() override {
        Tell("created");
        Call(onCreated);
    }
    void OnEnabled() override { Tell("enabled"); }
    void OnStarted() override { Tell("started"); }
    void OnFrame() override {
        Tell("frame");
        Call(onFrame);
    }
    void OnDisabled() override { Tell("disabled"); }
    void OnDestroyed() override { Tell("destroyed"); }

private:
    void Tell(std::string_view hook) { told += fmt::format("{} {}; ", ObjectName(), hook); }
    static void Call(const std::function<void()>& function) {
        if (function) {
            function();
        }
    }
};

class Early : public Teller {
    HOST_TYPE(Early, Teller, HOST_ORDER(-10))
};

class Life : public testing::Test {
protected:
    Life() { Types().Add<Teller, Early>(); }

    // Runs what stands in a frame's update step, and gives what was told since the last call.
    std::string Frame() {
        stage.hooks.RunStarted();
        stage.hooks.Run(Hook::Frame);
        RunDestruction();
        return Told();
    }
    static std::string Told() { return std::exchange(told, {}); }

    Stage stage;
};

TEST_F(Life, RunsEachHookInOrder) {
    const auto root = SceneObject::Create("root");
    const auto child = SceneObject::Create("child", root->Place());
    const auto never = SceneObject::Create("never", root->Place());
    never->SetActive(false);
    never->Add<Teller>();
    root->SetActive(false);
    root->Add<Teller>();
    child->Add<Early>();
    EXPECT_EQ(Told(), "");

    root->SetActive(true);
    EXPECT_EQ(Told(), "child created; root created; child enabled; root enabled; ");
    EXPECT_EQ(Frame(), "child started; root started; child frame; root frame; ");
    bool isNeverOver = false;
    never->WhenDestroyed([&] { isNeverOver = true; });
    Destroy(root);
    EXPECT_EQ(Frame(), "child frame; root frame; child disabled; root disabled; child destroyed; root destroyed; ");
    EXPECT_TRUE(isNeverOver && !root && !never);
}

}  // namespace
}  // namespace Host
