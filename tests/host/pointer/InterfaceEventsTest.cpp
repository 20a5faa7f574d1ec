#include "host/pointer/InterfaceEvents.h"

#include "BeforeEachTest.h"
#include "TestWorld.h"
#include "host/objects/Destruction.h"
#include "host/physics/Collider.h"
#include "host/picture/Camera.h"
#include "host/pointer/ColliderCaster.h"
#include "host/pointer/PointerModule.h"
#include "host/pointer/PointerSource.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

std::string told;
// The constant exists for its initializer, which registers the clearing of the shared string
// before each test. Otherwise news left by one test would show up in the next.
const bool hasHeardNothing = BeforeEachTest([] { told.clear(); });

class Listener : public Component, public PointerEnterReceiver, public PointerExitReceiver {
    HOST_TYPE(Listener, Component, HOST_OPERATION(Ring))

    void Ring() { told += "ring " + ObjectName() + "; "; }
    void OnPointerEnter(PointerRecord&) override { told += "enter " + ObjectName() + "; "; }
    void OnPointerExit(PointerRecord&) override { told += "exit " + ObjectName() + "; "; }
};

/// Stands for a canvas that lies 2 m ahead, with a label drawn on a picture.
class Canvas : public PointerCaster {
    HOST_TYPE(Canvas, PointerCaster)

public:
    int sortOrder = 0;

    // Reports the picture first and nearer, so the label can come out in front only through its
    // greater depth. Both children must exist before the first cast, since they are looked up by
    // name.
    void Cast(const PointerRecord&, std::vector<PointerHit>& hits) override {
        hits.push_back(
            {.object = Place()->Child("Picture")->Self(), .distance = 1.9f, .sortOrder = sortOrder, .panel = this});
        hits.push_back({.object = Place()->Child("Label")->Self(),
                        .distance = 2,
                        .sortOrder = sortOrder,
                        .panel = this,
                        .depth = 1});
    }
};

class Counter : public PointerModule {
    HOST_TYPE(Counter, PointerModule)

public:
    void Process() override { ++processed; }
    int processed = 0;
};

class Pointers : public testing::Test {
protected:
    Pointers() { world.Know<Listener, Canvas, Counter>(); }

    static Ref<SceneObject> Make(std::string name, const Ref<SceneObject>& parent = nullptr) {
        const auto object = SceneObject::Create(std::move(name), parent ? parent->Place() : nullptr);
        object->Add<Listener>();
        return object;
    }
    // Returns only the news of this one move, because the string is emptied while it is read.
    std::string Move(const Ref<SceneObject>& object) {
        InterfaceEvents::MovePointer(*record, object);
        return std::exchange(told, {});
    }

    TestWorld world;
    std::shared_ptr<PointerRecord> record = std::make_shared<PointerRecord>();
};

TEST_F(Pointers, EnterAndLeaveWhatTheyPassOver) {
    const auto parent = Make("P");
    const auto a = Make("A", parent);
    const auto b = Make("B", parent);
    // Entering goes from the object outwards to its parents. Passing on to a sibling leaves the
    // common parent alone, so P hears nothing when the pointer goes from A to B.
    EXPECT_EQ(Move(a), "enter A; enter P; ");
    EXPECT_EQ(Move(a), "");
    EXPECT_EQ(Move(b), "exit A; enter B; ");
    DestroyNow(b);
    // The destroyed object can no longer be told, but its parent must still hear that the pointer
    // has left.
    EXPECT_EQ(Move(nullptr), "exit P; ");
}

TEST_F(Pointers, RememberThePressBefore) {
    const auto a = Make("A");
    record->SetPressObject(a);
    record->SetPressObject(nullptr);
    // Clearing twice must not overwrite the remembered press with nothing.
    record->SetPressObject(nullptr);
    EXPECT_EQ(record->LastPress(), a);
}

// The canvas hits lie at 1.9 and 2, behind the wall. Within one panel depth outranks distance, so
// the label precedes the nearer picture. A higher sort order then lifts the whole canvas over the
// wall. The disabled camera still serves for casting, and a trigger is hit like any collider.
TEST_F(Pointers, FindWhatIsInFront) {
    const auto eye = SceneObject::Create("Eye");
    const auto camera = eye->Add<Camera>();
    camera->SetEnabled(false);
    const auto caster = eye->Add<ColliderCaster>();
    const auto wall = SceneObject::Create("Wall")->Add<Collider>();
    wall->Place()->SetPosition({0, 0, 1.5f});
    wall->SetIsTrigger(true);
    const auto canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    Make("Picture", canvas->Self());
    Make("Label", canvas->Self());

    const auto cast = [&] {
        std::vector<PointerHit> hits;
        // The middle of the 1280 by 720 screen, so the ray goes straight ahead.
        record->position = {640, 360};
        InterfaceEvents::Cast(*record, hits);
        std::string names;
        for (const PointerHit& hit : hits) {
            names += hit.object->ObjectName() + " ";
        }
        return names;
    };
    EXPECT_EQ(cast(), "Wall Label Picture ");
    canvas->sortOrder = 5;
    EXPECT_EQ(cast(), "Label Picture Wall ");
    canvas->SetEnabled(false);
    EXPECT_EQ(cast(), "Wall ");
    caster->SetEventMask(~1u);
    EXPECT_EQ(cast(), "");
    // The mask is put back first, so that only the far limit can explain the empty result that
    // follows.
    caster->SetEventMask(1u);
    camera->SetFar(0.9f);
    EXPECT_EQ(cast(), "");
}

// The button's source has a subscriber for entering but none for clicks, so the click passes it by
// and goes up to the panel. SendUp returns the object that took it.
TEST_F(Pointers, TellSourcesOnlyWhatSomebodyHears) {
    const auto panel = Make("Panel");
    const auto button = Make("Button", panel);
    const auto onPanel = panel->Add<PointerSource>();
    const auto onButton = button->Add<PointerSource>();
    int hovers = 0;
    int clicks = 0;
    const auto hovering = onButton->AsObservable(PointerKind::Enter).Subscribe([&] { ++hovers; });
    const auto clicking = onPanel->AsObservable(PointerKind::Click).Subscribe([&](const Ref<PointerRecord>& pointer) {
        clicks += pointer == record.get() ? 1 : 0;
    });
    Move(button);
    EXPECT_EQ(InterfaceEvents::SendUp<PointerClickReceiver>(button, *record), panel);
    EXPECT_EQ(hovers, 1);
    EXPECT_EQ(clicks, 1);
    // A disabled source no longer counts as a receiver, and with nobody else above the button the
    // search finds nothing.
    onPanel->SetEnabled(false);
    EXPECT_FALSE(InterfaceEvents::Nearest<PointerClickReceiver>(button));
}

TEST_F(Pointers, CallWhomContentNames) {
    const auto bell = Make("Bell");
    const auto source = bell->Add<PointerSource>();
    const auto listener = bell->Get<Listener>();
    // Reaches the list by its field name, the way content fills it, and has no subscriber at all:
    // the named call alone makes the source a receiver.
    auto& calls = *static_cast<std::vector<PointerCalls>*>(TypeOf(*source).FindField(source.Get(), "m_calls").value);
    calls.resize(1);
    // The kind of event is left at its default, which has to answer to a click and not to a press.
    calls[0].m_onEvent.SetCalls({{*listener, TypeOf(*listener).FindOperations(listener.Get(), "Ring")[0]}});
    EXPECT_EQ(InterfaceEvents::SendUp<PointerClickReceiver>(bell, *record), bell);
    EXPECT_FALSE(InterfaceEvents::SendUp<PointerDownReceiver>(bell, *record));
    EXPECT_EQ(std::exchange(told, {}), "ring Bell; ");
}

// The first module keeps its turn for as long as it is enabled; the second gets no frame until
// then, and exactly one afterwards.
TEST_F(Pointers, AreMovedByOneModuleAtATime) {
    const auto first = SceneObject::Create("First")->Add<Counter>();
    const auto second = SceneObject::Create("Second")->Add<Counter>();
    world.Run(2);
    first->SetEnabled(false);
    world.Run();
    EXPECT_EQ(first->processed, 2);
    EXPECT_EQ(second->processed, 1);
}

TEST_F(Pointers, SelectOneObjectAtATime) {
    const auto one = Make("One");
    const auto source = one->Add<PointerSource>();
    std::string heard;
    const auto selecting = source->AsObservable(PointerKind::Selected).Subscribe([&] { heard += "selected "; });
    const auto deselecting = source->AsObservable(PointerKind::Deselected).Subscribe([&] { heard += "deselected "; });
    InterfaceEvents::Select(one, *record);
    // Selecting what is already selected must stay silent; passing null deselects it.
    InterfaceEvents::Select(one, *record);
    EXPECT_EQ(InterfaceEvents::Selected(), one);
    InterfaceEvents::Select(nullptr, *record);
    EXPECT_EQ(heard, "selected deselected ");
}

}  // namespace
}  // namespace Host
