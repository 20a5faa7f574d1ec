/*
 * Creates floating text labels and refreshes them in each late frame from two stored functions,
 * one for the text and one for the place. OnCreated builds the whole list once, so players added
 * to a channel later get no label. The channels must exist by then, because AddChannel uses them
 * without a check.
 */
#include "sound/library/SoundDisplays.h"

#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "sound/library/FNSoundListener.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/library/channels/VoiceManager.h"

namespace FNSound {
namespace {

/// A label that is nearer than so many metres shrinks, or that of a sound on the head would fill the view.
constexpr float FullSizeDistance = 2;

/// A place that moves and turns with the listener's head.
std::function<glm::vec3()> BeforeHead(const glm::vec3& fromHead) {
    // The listener is looked up on each call, since another may have become current. Without one,
    // the offset itself serves as a world position.
    return [fromHead] {
        const auto listener = FNSoundListener::CurrentListener();
        return listener ? listener->Place()->PointToWorld(fromHead) : fromHead;
    };
}

}  // namespace

void SoundDisplays::OnCreated() {
    AddChannel("SE", SoundManager::SE(), {-1, 0.6f, 3});
    AddChannel("Music", SoundManager::Music(), {-0.2f, 0.7f, 3});
    AddChannel("Voice", SoundManager::Voice(), {0.8f, 0.5f, 3});
    Add("Snapshot", [] { return "Snapshot:" + SoundManager::Instance()->SnapShotName(); }, BeforeHead({-1, 1.2f, 3}));
}

void SoundDisplays::AddChannel(const std::string& name, const Host::Ref<BaseSoundChannel>& channel,
                               const glm::vec3& fromHead) {
    for (const auto& player : channel->FNSound3DList()) {
        Add(
            player->ObjectName(), [player] { return player->IsPlaying() ? player->GetCueName() : ""; },
            [player] { return player->Place()->Position(); });
    }
    const auto cues = [name, channel] {
        std::string text = name + ":";
        // Silent players add nothing: with cues A and B playing, the label of "SE" reads "SE:A B
        // ".
        for (const auto& player : channel->FNSound3DList()) {
            text += player->IsPlaying() ? player->GetCueName() + " " : "";
        }
        return text;
    };
    Add(name, cues, BeforeHead(fromHead));
}

void SoundDisplays::Add(const std::string& name, std::function<std::string()> text,
                        std::function<glm::vec3()> position) {
    const auto label = Host::SceneObject::Create("[FNSound] " + name, Place())->Add<Host::TextVisual>();
    label->SetFontSize(0.08f);
    label->SetColor({0, 1, 0});
    m_displays.push_back({label, std::move(text), std::move(position)});
}

void SoundDisplays::OnLateFrame() {
    const auto listener = FNSoundListener::CurrentListener();
    for (const Display& display : m_displays) {
        display.label->SetText(display.text());
        // The label copies the head's rotation instead of turning towards the head, so the text
        // stays parallel to the view.
        display.label->Place()->SetPose(
            {display.position(), listener ? listener->Place()->Rotation() : Host::NoRotation});
        if (listener) {
            const float distance = glm::distance(display.position(), listener->Place()->Position());
            // At 0.5 m the scale is 0.5 / 2 = 0.25; from 2 m on it stays 1.
            display.label->Place()->SetLocalScale(glm::vec3(std::min(distance / FullSizeDistance, 1.0f)));
        }
    }
}

void SoundDisplays::OnEnabled() {
    for (const Display& display : m_displays) {
        display.label->Self()->SetActive(true);
    }
}

void SoundDisplays::OnDisabled() {
    // The labels are scene objects of their own, so they are switched off one by one. The list is
    // kept for OnEnabled.
    for (const Display& display : m_displays) {
        display.label->Self()->SetActive(false);
    }
}

}  // namespace FNSound
