/*
 * Checks when an InputWatcher passes a button press on to its events, with a lamp that the events
 * switch. The watcher is tried with the hub off and on, with the other hand, and with itself
 * disabled and enabled again.
 */
#include "engine/text/interface/InputWatcher.h"

#include "engine/EngineRig.h"
#include "engine/core/hub/VelinInput.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Velin {
namespace {

TEST(InputWatcher, InvokesItsEventsOnceTheHubIsActiveAndWhileItIsOn) {
    EngineRig engine({.objects = R"(, {"$active": false, "$components": [
        {"$type": "InputWatcher", "m_handType": "Left", "m_buttonType": "Grab", "m_onInputEvents": [
            [{"to": "#lamp", "call": "SetActive", "with": false}], [{"to": "#lamp", "call": "SetActive", "with": true}]]}],
        "$children": [{"$name": "Lamp", "$id": "lamp"}]})"});
    // The watcher's object starts inactive, so a search without Include would not find it.
    const auto watcher = Host::SceneObject::FindFirst<InputWatcher>(Host::Inactive::Include);
    Host::SceneObject& lamp = *watcher->Place()->Child("Lamp")->Self();
    const auto isLitByAPress = [&](UInput::TargetHandType hand = UInput::TargetHandType::Left) {
        // The frames let a change of the enabled states take effect before the press. The lamp is
        // then put out, so it is lit afterwards only if the second list of events ran, and the
        // first did not run after it.
        engine.world.Run(3);
        lamp.SetActive(false);
        VelinManager::Inputs()->SetButtonActive(hand, UInput::ButtonType::Grab, true);
        VelinManager::Inputs()->SetButtonActive(hand, UInput::ButtonType::Grab, false);
        return lamp.IsActiveSelf();
    };
    // The hub is off before the watcher wakes up, so the watcher has to begin its work later, when
    // the hub comes on.
    VelinManager::Instance()->SetEnabled(false);
    watcher->Self()->SetActive(true);
    EXPECT_FALSE(isLitByAPress());
    VelinManager::Instance()->SetEnabled(true);
    EXPECT_TRUE(isLitByAPress());
    EXPECT_FALSE(isLitByAPress(UInput::TargetHandType::Right));
    watcher->SetEnabled(false);
    EXPECT_FALSE(isLitByAPress());
    watcher->SetEnabled(true);
    EXPECT_TRUE(isLitByAPress());
}

}  // namespace
}  // namespace Fennic::Velin
