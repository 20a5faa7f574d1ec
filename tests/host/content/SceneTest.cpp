/*
 * Loads scenes from JSON written for the tests and checks the objects, their links, the order of
 * their hooks and the logged errors. A test starts a load, runs frames until it is done, and reads
 * the scene from the task. `Lamp` reports hooks and calls into the shared text `told`; `Told()`
 * returns and empties it, so an expectation covers what happened since the last look. Some tests
 * overwrite a file first, which works because the load reads the files, not the building of the
 * world.
 */
#include "host/content/Scenes.h"
#include "host/physics/Collider.h"

#include "TestWorld.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/frame/Clock.h"
#include "host/frame/Worker.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Destruction.h"
#include "host/objects/Layers.h"
#include "host/streams/Stream.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

std::string told;

struct IShape {
    virtual ~IShape() = default;
    virtual int Corners() const = 0;
};
// `"$type": "Square"` in the JSON puts this into an `IShape` field. With `m_extra` at 1 it has 4 +
// 1 = 5 corners, which shows that the nested field was read too.
struct Square : IShape {
    HOST_TYPE(Square, void, HOST_FIELD(m_extra))
    int Corners() const override { return 4 + m_extra; }
    int m_extra = 0;
};

// `Play` is registered three times under one name, so an entry of `m_onHit` has to find its
// overload by what it passes: nothing, a number or a text.
class Lamp : public Component {
    HOST_TYPE(Lamp, Component, HOST_FIELD(m_next), HOST_FIELD(m_shape), HOST_FIELD(m_power), HOST_FIELD(m_onHit),
              HOST_FIELD(m_neighbours), HOST_OPERATION_AS(Play), HOST_OPERATION_AS(Play, int),
              HOST_OPERATION_AS(Play, const std::string&))

public:
    void Play() {
        told += "played; ";
        if (m_onPlayed) {
            m_onPlayed();
        }
    }
    void Play(int number) { told += fmt::format("int {}; ", number); }
    void Play(const std::string& text) { told += fmt::format("text {}; ", text); }

    Ref<Lamp> m_next;
    Ref<IShape> m_shape;
    std::vector<Ref<SceneObject>> m_neighbours;
    float m_power = 1.7f;
    AuthoredEvent<int> m_onHit;
    // Not listed in `HOST_TYPE`, so tests set it from code. It runs inside `Play`, and thus in the
    // middle of an `m_onHit` call, where it can add listeners or invoke the event again.
    std::function<void()> m_onPlayed;

protected:
    void OnCreated() override { Tell("created"); }
    void OnStarted() override { Tell("started"); }
    void OnDestroyed() override { Tell("destroyed"); }

private:
    void Tell(const std::string& hook) { told += fmt::format("{} {}; ", ObjectName(), hook); }
};

class SceneTest : public testing::Test {
protected:
    SceneTest() {
        Types().Add<Lamp, Square>();
        told.clear();
    }
    static std::string Told() { return std::exchange(told, {}); }

    // `Sample/Lamp` serves both as a template and as the target of a link. `#copy` points within
    // the same scene, `Room#table` into another one. Two entries of Room cannot be applied, the
    // call `Fly` and the text `much` for a number; each gives one logged error.
    const TestContent m_content{
        {"project.json", R"({"scenes": ["Room", "Hall"], "layers": ["Default", "Glass"]})"},
        {"catalogue.json", R"([{"address": "Sample/Lamp", "file": "lamp.json", "type": "SceneObject"}])"},
        {"lamp.json", R"({"$name": "Lamp", "$layer": "Glass", "$position": [0, 1, 0],
                          "$components": [{"$type": "Lamp", "m_next": "Sample/Lamp", "m_power": 5}]})"},
        {"scenes/Hall.json",
         R"({"$objects": [{"$name": "Door", "$components": [{"$type": "Lamp", "m_next": "Room#table"}]}]})"},
        {"scenes/Room.json", R"({"$objects": [
            {"$name": "Table", "$id": "table", "$tag": "Wood", "$rotation": [0, 90, 0], "$components": [
                {"$type": "Lamp", "m_next": "#copy", "m_shape": {"$type": "Square", "m_extra": 1},
                 "m_neighbours": ["#copy", null], "m_onHit": [
                    {"to": "#table", "call": "Play"},
                    {"to": "#table", "call": "Play", "with": 3},
                    {"to": "#table", "call": "Play", "with": "a"},
                    {"to": "#table", "call": "Play", "pass": true},
                    {"to": "#copy", "call": "SetActive", "with": false},
                    {"to": "#table", "call": "Fly"}]}]},
            {"$template": "Sample/Lamp", "$id": "copy", "$name": "Copy", "$children": [
                {"$name": "Off", "$active": false, "$components": [{"$type": "Lamp", "m_power": "much"}]}]}]})"},
    };
    // The order of these members matters: the world is built from the content, and `m_listening`
    // comes last so that it ends before `m_errors`, which its callback fills, is destroyed.
    TestWorld m_world{m_content};
    std::vector<std::string> m_errors;
    Subscription m_listening =
        Log::MessagesAsObservable().Subscribe([this](const LogMessage& message) { m_errors.push_back(message.text); });
};

// Both objects are created before the first one is started, so `OnStarted` can rely on the other
// being there. The lamp on `Off` tells nothing, because its object is inactive.
TEST_F(SceneTest, LoadsWithinOneFrame) {
    const Task<Scene> load = Scenes::LoadAsync("Room");
    EXPECT_EQ(Told(), "");
    m_world.Run();
    ASSERT_TRUE(load.IsDone());
    EXPECT_EQ(Told(), "Table created; Copy created; Table started; Copy started; ");

    const Ref<SceneObject> table = load.Result().Roots().at(0);
    const Ref<SceneObject> copy = load.Result().Roots().at(1);
    const Ref<Lamp> lamp = table->Get<Lamp>();
    // The text `#copy` becomes what the field's type asks for: here the `Lamp` on that object, in
    // `m_neighbours` the object itself. A `null` keeps its place in the list.
    EXPECT_EQ(lamp->m_next, copy->Get<Lamp>());
    EXPECT_EQ(lamp->m_neighbours, (std::vector<Ref<SceneObject>>{copy, nullptr}));
    EXPECT_EQ(lamp->m_shape->Corners(), 5);
    EXPECT_EQ(lamp->m_power, 1.7f);
    EXPECT_EQ(copy->Layer(), Layers::Index("Glass"));
    EXPECT_EQ(copy->Get<Lamp>()->m_power, 5);
    EXPECT_EQ(copy->Place()->Position(), glm::vec3(0, 1, 0));
    EXPECT_EQ(copy->Get<Lamp>()->m_next->m_next, copy->Get<Lamp>()->m_next);  // the template names itself

    const Task<Scene> other = Scenes::LoadAsync("Hall");
    m_world.Run();
    EXPECT_EQ(other.Result().Roots().at(0)->Get<Lamp>()->m_next, lamp);
    Told();

    // The entries run in file order. The first passes nothing, the next two their own `with`, and
    // the one with `pass` hands on the event's argument 7. Then Copy is switched off; the entry
    // for `Fly` was reported at load and adds nothing here.
    lamp->m_onHit.Invoke(7);
    EXPECT_EQ(Told(), "played; int 3; text a; int 7; ");
    EXPECT_FALSE(copy->IsActiveInHierarchy());
    DestroyNow(copy);
    lamp->SetEnabled(false);
    lamp->m_onHit.Invoke(8);  // without the one that is gone; whoever is off is called
    EXPECT_EQ(Told(), "Copy destroyed; played; int 3; text a; int 8; ");
    ASSERT_EQ(m_errors.size(), 2u);
    EXPECT_NE(
        m_errors[0].find("Room.json:10: $objects[0].$components[0].m_onHit[5]: #table has no operation Fly for this. "
                         "It has SetEnabled(true or false), Play(), Play(number), Play(text)"),
        std::string::npos)
        << m_errors[0];
    EXPECT_NE(m_errors[1].find("[1].$children[0].$components[0].m_power"), std::string::npos) << m_errors[1];
}

TEST_F(SceneTest, ReplacesAllOthers) {
    // Puts some time on the clock, so that the level time of 0 below is the work of the replacing
    // load.
    m_world.Run(4);
    const auto first = Scenes::LoadAsync("Room", Scenes::Mode::Replace);
    m_world.Run();
    EXPECT_EQ(Clock::LevelTime(), 0);
    EXPECT_EQ(Scenes::Active(), first.Result());
    const auto survivor = SceneObject::Create("Survivor");
    survivor->Survive();
    m_world.Run();
    Told();

    const auto second = Scenes::LoadAsync("Hall", Scenes::Mode::Replace);
    m_world.Run();
    // The old roots go in reverse order, Copy before Table, and both are gone before Door is
    // created.
    EXPECT_EQ(Told(), "Copy destroyed; Table destroyed; Door created; Door started; ");
    EXPECT_TRUE(survivor);
    EXPECT_EQ(Scenes::All(), std::vector{second.Result()});
    EXPECT_EQ(Clock::LevelTime(), 0);

    const auto third = Scenes::LoadAsync("Room");
    m_world.Run();
    // Without a mode the scene is added: the active one stays, and the level clock is not
    // restarted.
    EXPECT_EQ(Scenes::Active(), second.Result());
    EXPECT_GT(Clock::LevelTime(), 0);
    const auto unload = Scenes::UnloadAsync(second.Result());
    m_world.Run();
    EXPECT_TRUE(unload.IsDone());
    EXPECT_FALSE(second.Result().IsValid());
    EXPECT_EQ(Scenes::Active(), third.Result());
    EXPECT_THROW(Scenes::UnloadAsync(second.Result()).Result(), InvalidOperationException);
    EXPECT_THROW(Scenes::LoadAsync("../Room").Result(), MissingSceneException);
    EXPECT_NO_THROW(Scenes::LoadAsync("Attic").Forget());  // it is logged
}

// The files are read in the background and the objects built piece by piece, but all hooks run in the last frame.
TEST_F(SceneTest, ComesToLifeInOneFrameHoweverLongItIsBuilt) {
    const auto hall = Scenes::LoadAsync("Hall");
    m_world.Run();
    Told();
    // With a budget of 0 the building takes more than 3 frames, where the other tests see it
    // finish in one.
    Assets::SetLoadBudget(0);
    const auto room = Scenes::LoadAsync("Room", Scenes::Mode::Replace);
    int frames = 0;
    // The bound of 100 keeps a stuck load from hanging the test. Until the last frame Hall stays
    // valid and Door's `Lamp` is the one that a search finds, even among the inactive, so
    // half-built objects remain hidden.
    for (; frames < 100 && !room.IsDone(); ++frames) {
        EXPECT_EQ(Told(), "");
        EXPECT_TRUE(hall.Result().IsValid());
        EXPECT_EQ(SceneObject::FindAll<Lamp>(Inactive::Include).size(), 1u);
        FinishWork();
        m_world.Run();
    }
    EXPECT_GT(frames, 3);
    EXPECT_EQ(Told(), "Door destroyed; Table created; Copy created; Table started; Copy started; ");
    EXPECT_EQ(room.Result().Roots().at(0)->Get<Lamp>()->m_next, room.Result().Roots().at(1)->Get<Lamp>());

    const auto unfinished = Scenes::LoadAsync("Room");  // the program ends meanwhile
    FinishWork();
    m_world.Run(3);
    EXPECT_FALSE(unfinished.IsDone());
}

// `$object`, `$enable` and `whith` are unknown names; `$installers` and `$enabled` hold the wrong
// kind of value. The exact count of 5 also shows that no mistake is told twice.
TEST_F(SceneTest, WhatIsWrongIsNamedAndTheRestLoads) {
    m_content.Write("scenes/Room.json", R"({"$object": [], "$installers": 3, "$objects": [
        {"$name": "Table", "$id": "table", "$components": [
            {"$type": "Lamp", "$enabled": "no", "$enable": false, "m_power": 2, "m_onHit": [
                {"to": "#table", "call": "Play", "whith": 3}]}]}]})");
    const Task<Scene> load = Scenes::LoadAsync("Room");
    m_world.Run();
    EXPECT_EQ(load.Result().Roots().at(0)->Get<Lamp>()->m_power, 2);
    std::ranges::sort(m_errors);
    ASSERT_EQ(m_errors.size(), 5u);
    const char* const places[] = {"$enable:", "$enabled:", "m_onHit[0].whith:", "$installers:", "$object:"};
    for (const char* const place : places) {
        EXPECT_TRUE(std::ranges::any_of(m_errors, [&](const auto& error) { return error.contains(place); })) << place;
    }
}

TEST_F(SceneTest, ACopyCanChangeAPartOfItsTemplate) {
    m_content.Write("lamp.json", R"({"$children": [{"$name": "Shade", "$position": [0, 1, 0]}]})");
    m_content.Write("scenes/Room.json", R"({"$objects": [
        {"$template": "Sample/Lamp", "$children": [{"$part": "Shade", "$scale": [2, 2, 2], "$children": [{"$name": "Moth"}]}]},
        {"$template": "Sample/Lamp", "$children": [{"$part": "Foot"}]}]})");
    const Task<Scene> load = Scenes::LoadAsync("Room");
    m_world.Run();
    const auto lamps = load.Result().Roots();
    EXPECT_EQ(lamps.at(0)->Place()->Children().size(), 1u);
    // Moth sits at the origin of Shade, which stands at height 1 and is doubled: y = 1 + 2 * 1 =
    // 3.
    EXPECT_EQ(lamps.at(0)->Place()->Child("Shade/Moth")->PointToWorld({0, 1, 0}), glm::vec3(0, 3, 0));
    EXPECT_EQ(lamps.at(1)->Place()->Child("Shade")->LocalScale(), glm::vec3(1));
    ASSERT_EQ(m_errors.size(), 1u);
    EXPECT_TRUE(m_errors[0].contains("no part \"Foot\"")) << m_errors[0];
}

// For a component `$part` is `true`, and the type picks the one to change. A count of 1 shows that
// no second lamp was added. Bare has no template, which is logged.
TEST_F(SceneTest, ACopyCanSetFieldsOfItsTemplatesComponent) {
    m_content.Write("lamp.json", R"({"$components": [{"$type": "Lamp"}]})");
    m_content.Write("scenes/Room.json", R"({"$objects": [
        {"$template": "Sample/Lamp", "$components": [{"$type": "Lamp", "$part": true, "$enabled": false}]},
        {"$name": "Bare", "$components": [{"$type": "Lamp", "$part": true}]}]})");
    const Task<Scene> load = Scenes::LoadAsync("Room");
    m_world.Run();
    const auto lamps = load.Result().Roots().at(0)->GetAll<Lamp>();
    ASSERT_EQ(lamps.size(), 1u);
    EXPECT_FALSE(lamps[0]->IsEnabled());
    ASSERT_EQ(m_errors.size(), 1u);
    EXPECT_TRUE(m_errors[0].contains("The template has no Lamp")) << m_errors[0];
}

// The first copy sets just the size, so trigger and disabled state must still come from the
// template. The second keeps size 1, so the template itself was not changed.
TEST_F(SceneTest, WhatACopyDoesNotSetStaysAsInItsTemplate) {
    m_content.Write("lamp.json", R"({"$components": [{"$type": "Collider", "m_isTrigger": true, "$enabled": false}]})");
    m_content.Write("scenes/Room.json", R"({"$objects": [
        {"$template": "Sample/Lamp", "$components": [{"$type": "Collider", "$part": true, "m_size": [2, 2, 2]}]},
        {"$template": "Sample/Lamp"}]})");
    const Task<Scene> load = Scenes::LoadAsync("Room");
    m_world.Run();
    const auto changed = load.Result().Roots().at(0)->GetAll<Collider>();
    ASSERT_EQ(changed.size(), 1u);
    EXPECT_EQ(changed[0]->Size(), glm::vec3(2));
    EXPECT_TRUE(changed[0]->IsTrigger() && !changed[0]->IsEnabled());
    EXPECT_EQ(load.Result().Roots().at(1)->Get<Collider>()->Size(), glm::vec3(1));
}

// `late` joins during the first entry, before the rest have run, and still has to wait for the
// next `Invoke`. Listeners added in code follow the entries of the file.
TEST_F(SceneTest, AnEventServesThoseWhoListenedWhenItCame) {
    const Task<Scene> load = Scenes::LoadAsync("Room");
    m_world.Run();
    const Ref<Lamp> lamp = load.Result().Roots().at(0)->Get<Lamp>();
    Told();
    const auto before = lamp->m_onHit.Add([] { told += "heard; "; });
    Subscription late;
    lamp->m_onPlayed = [&] { late = lamp->m_onHit.Add([] { told += "late; "; }); };
    lamp->m_onHit.Invoke(7);
    EXPECT_EQ(Told(), "played; int 3; text a; int 7; heard; ");
    // Left in place, it would replace `late` with a new subscription during the next call, and
    // that one would have to wait again.
    lamp->m_onPlayed = nullptr;
    lamp->m_onHit.Invoke(8);
    EXPECT_EQ(Told(), "played; int 3; text a; int 8; heard; late; ");
}

// Each `Play` invokes the event twice more, so with a limit on depth alone the calls would double
// at each level. Exactly 100 calls and a single message show that the first stop ends the whole
// chain.
TEST_F(SceneTest, AnEventThatLeadsBackToItselfIsStopped) {
    m_content.Write("scenes/Room.json", R"({"$objects": [{"$name": "Table", "$id": "table", "$components": [
        {"$type": "Lamp", "m_onHit": [
            {"to": "#table", "call": "SetActive", "with": true}, {"to": "#table", "call": "Play"}]}]}]})");
    const Task<Scene> load = Scenes::LoadAsync("Room");
    m_world.Run();
    const Ref<Lamp> lamp = load.Result().Roots().at(0)->Get<Lamp>();
    m_errors.clear();
    Told();
    int calls = 0;
    lamp->m_onPlayed = [&] {
        ++calls;
        lamp->m_onHit.Invoke(7);
        lamp->m_onHit.Invoke(7);
    };
    lamp->m_onHit.Invoke(7);
    EXPECT_EQ(calls, 100);
    EXPECT_EQ(m_errors,
              std::vector<std::string>{"An event leads back to itself, and is stopped: Table.Play, Table.Play."});
    lamp->m_onPlayed = nullptr;
    Told();
    lamp->m_onHit.Invoke(8);
    EXPECT_EQ(Told(), "played; ");
}

}  // namespace
}  // namespace Host
