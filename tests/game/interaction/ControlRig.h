// Runs the whole program in a scene with a floor, the player's avatar, and the objects that the test defines:
//
//     ControlRig rig(R"({"$template": "Controls/PushButton", "$position": [0, 1.4, 0.6]})", Device::Mouse);
//     rig.Watch<PushInteractable::InteractionArgs>(*rig.The<PushInteractable>(), {"m_triggerEvent"});
//     rig.Play("push: PushButton");
//     EXPECT_EQ(rig.Heard(), "trigger");
//
// His eyes are at (0, 1.6, 0), and he looks along z. "Red" and "Red2" are tags of one name, "Green" is another.
#pragma once

#include "app/playthrough/Playthrough.h"
#include "app/playthrough/Words.h"
#include "content/Content.h"
#include "game/boot/ChangedStory.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/base/Math.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/interaction/Interactor.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Solvane::Interaction {

enum class Device { Mouse, Headset };

inline void PrintTo(Device device, std::ostream* out) {
    *out << (device == Device::Mouse ? "Mouse" : "Headset");
}

class ControlRig : public ChangedStory {
public:
    static constexpr glm::vec3 Away{0, 0.3f, -0.5f};  // a place where the hand touches nothing

    explicit ControlRig(const std::string& objects, Device device = Device::Headset, std::vector<Edit> edits = {})
        : ChangedStory(WithScene(std::move(edits), objects)) {
        Open({.scene = "Test", .hasHeadset = device == Device::Headset});
        RunUntil([] { return static_cast<bool>(PlayerHands::SpawnedHand(PlayerHands::HandType::Right)); });
        if (device == Device::Headset) {
            PutHand(Away, Host::Hand::Left);
            PutHand(Away);
        }
        Wait(1);
    }

    ~ControlRig() override {
        m_watching.Clear();
        Close();
        EXPECT_EQ(errors, "");
    }

    // ---- Finding ----

    static Host::Transform& Named(std::string_view name) { return *FindNamed(name); }

    /// Returns the component of the named object. Without a name, returns the first one in the test's own scene, or
    /// else the first one in any scene.
    template <class T>
    static Host::Ref<T> The(std::string_view name = {}) {
        if (!name.empty()) {
            return Named(name).Self()->Get<T>();
        }
        const auto all = Host::SceneObject::FindAll<T>(Host::Inactive::Include);
        const auto own =
            std::ranges::find_if(all, [](const auto& each) { return each->Self()->InScene().Name() == "Test"; });
        return own != all.end() ? *own : all.empty() ? nullptr : all.front();
    }

    static Host::Interactor& Palm() { return *Platform::VRPlatformManager::Instance()->RightHandGrabInteractor(); }

    /// The pointer at the end of the right laser.
    static Host::Transform& Dot() {
        return *Platform::VRPlatformManager::Instance()->RightHandObject()->Laser()->Place()->Child("Pointer");
    }
    static glm::vec3 Eyes() { return Platform::VRPlatformManager::Instance()->HeadObject()->Place()->Position(); }

    // ---- Doing ----

    /// Plays lines of a playthrough. Throws at the first line that fails.
    void Play(std::string_view script) { m_playthrough.Play(script); }

    void Frames(int count) {
        for (int frame = 0; frame < count; ++frame) {
            RunFrame();
        }
    }
    void Wait(double seconds) { Frames(Host::Round(seconds / ExactFrame)); }

    /// Moves a tracked hand to a point in world space, and runs the frames in which things notice it.
    void PutHand(const glm::vec3& point, Host::Hand hand = Host::Hand::Right, int frames = 4) {
        auto& headset = *Host::SimulatedHeadset::Current();
        (hand == Host::Hand::Left ? headset.left : headset.right).grip.position =
            headset.head.position + point - Eyes();
        Frames(frames);
    }

    // ---- Hearing ----

    /// Records these authored events of the component by their short names: "m_pressEnteredEvent" as "pressEntered".
    template <class... Args>
    void Watch(const Host::Component& component, std::initializer_list<std::string> fields, std::string prefix = {}) {
        using Event = Host::AuthoredEvent<Args...>;
        for (const std::string& field : fields) {
            const std::string name = prefix + field.substr(2, field.rfind("Event") - 2);
            auto& event = const_cast<Event&>(ContentCheck::FieldOf<Event>(component, field));
            m_watching.Add(event.Add([this, name] { m_heard += (m_heard.empty() ? "" : " ") + name; }));
        }
    }

    /// Returns the events that were recorded since the last call.
    std::string Heard() { return std::exchange(m_heard, ""); }

private:
    static std::vector<Edit> WithScene(std::vector<Edit> edits, const std::string& objects) {
        edits.insert(edits.begin(), {{"test/catalogue.json", "", Catalogue},
                                     {"test/red.json", "", R"({"m_tagName": "Red"})"},
                                     {"test/red2.json", "", R"({"m_tagName": "Red"})"},
                                     {"test/green.json", "", R"({"m_tagName": "Green"})"},
                                     {"test/Test.json", "", SceneBegin + objects + "]}"}});
        return edits;
    }

    static constexpr const char* Catalogue = R"([
        {"address": "Velin/Scenes/Test", "file": "Test.json", "type": "Scene"},
        {"address": "Red", "file": "red.json", "type": "DataInteractionTag"},
        {"address": "Red2", "file": "red2.json", "type": "DataInteractionTag"},
        {"address": "Green", "file": "green.json", "type": "DataInteractionTag"}])";
    static constexpr const char* SceneBegin = R"({"$objects": [
        {"$components": [{"$type": "SceneDescriptorEvent", "m_scenesToAdd": ["ShowroomFloor"]}]},
        {"$components": [{"$type": "LoadAvatarComponent", "m_targetIndex": 100}]}, )";

    Playthrough m_playthrough{*this};
    Host::SubscriptionGroup m_watching;
    std::string m_heard;
};

/// Returns a small trigger box as JSON, with further components.
inline std::string Thing(std::string_view name, const glm::vec3& place, std::string_view components) {
    return fmt::format(R"({{"$name": "{0}", "$id": "{0}", "$position": [{1}, {2}, {3}], "$components": [
        {{"$type": "Collider", "m_isTrigger": true, "m_size": [0.06, 0.06, 0.06]}}, {4}]}})",
                       name, place.x, place.y, place.z, components);
}

/// Returns a copy of a template of "Controls/" as JSON. `fields` are set on its component of this `type`.
inline std::string Control(std::string_view kind, std::string_view name, const glm::vec3& place,
                           std::string_view type = "", std::string_view fields = "") {
    const std::string part = type.empty() ? "" : fmt::format(R"({{"$type": "{}", "$part": true, {}}})", type, fields);
    return fmt::format(
        R"({{"$template": "Controls/{}", "$name": "{}", "$position": [{}, {}, {}], "$components": [{}]}})", kind, name,
        place.x, place.y, place.z, part);
}

template <class... Objects>
std::string Listed(const std::string& first, const Objects&... others) {
    return (first + ... + (", " + std::string(others)));
}

}  // namespace Fennic::Solvane::Interaction
