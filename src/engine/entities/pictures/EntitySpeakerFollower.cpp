/*
 * Moves a highlight to whichever character speaks the current line. Each accepted text request
 * stops the effect, looks for the speaker and, if there is one, attaches the follower there and
 * plays again. The active state of the follower's own scene object is the switch: the
 * subscriptions stay in place, but let events through only while it is active. The parent found in
 * `Initialize` is where a reset returns the follower, so that call has to come before the first
 * attachment.
 */
#include "engine/entities/pictures/EntitySpeakerFollower.h"

#include "engine/characters/CharacterController.h"
#include "engine/core/data/DataCharacters.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/pictures/SpeakerHighlightEffect.h"
#include "engine/text/tables/ParamText.h"
#include "engine/text/windows/TextMessageController.h"
#include "foundation/math/TransformExtension.h"

namespace Fennic::Velin {
namespace {

/// The entity from which a character's voice comes. Empty when there is none, and when the voice was lent to something
/// that is no character.
Host::Ref<BaseEntity> FindSpeaker(int index) {
    CharacterController& characters = *VelinManager::Objects()->Characters();
    // A lent voice replaces the index. If the voice of character 3 is lent to character 5, the
    // follower goes to 5; if it is lent to something else, the index becomes invalid and no
    // speaker is found.
    if (const auto lent = characters.States().TryGetOverrideVoicePivot(index)) {
        const ParamEntityTarget& target = lent->target;
        index = target.Type == EntityTargetType::Character ? target.PrimaryIndex : VelinDefine::InvalidIndex;
    }
    Host::Ref<BaseEntity> speaker;
    // The index must also be listed among the characters. `TryGetVoiceSource` gives a pivot as
    // well, which is not used here, because the follower goes to the entity's own place.
    if (index >= 0 && VelinManager::Database()->Characters->DictParams->Find(index)) {
        Host::Ref<Host::Transform> pivot;
        characters.TryGetVoiceSource(index, speaker, pivot);
    }
    return speaker;
}

}  // namespace

void EntitySpeakerFollower::Initialize() {
    using Request = TextMessageController::ParamTextRequest;
    m_originalParent = Place()->Parent();
    const auto isOn = [this] { return Self()->IsActiveSelf(); };

    // Requests without scenario text, and those during a hard skip, are dropped before they reach
    // the handler, so they leave the follower and its effect as they are.
    VelinEventHelper::TakeWhileVelin(VelinManager::TextMessage()->OnShowTextRequestedAsObservable())
        .Where(isOn)
        .Where([](const Request& request) { return request.ScenarioText && !VelinManager::Sequence()->IsHardSkip(); })
        .Subscribe([this](const Request& request) { OnTextRequested(*request.ScenarioText); })
        .AddTo(this);
    VelinEventHelper::TakeWhileVelin(VelinManager::Sequence()->OnLastProcessEndedAsObservable())
        .Where(isOn)
        .Subscribe([this] { ResetBeforeSceneLoad(); })
        .AddTo(this);
}

void EntitySpeakerFollower::OnTextRequested(const ParamTextScenario& param) {
    // Stopped before the search, so a line without a speaker shows no effect, although the
    // follower stays attached to the last one.
    m_highlight->Stop();
    if (const auto speaker = FindSpeaker(param.TargetCharacter())) {
        // Attached, and not just a child: a speaker who is disposed of lets go of the follower first.
        AttachParentizeTo(speaker, speaker->Place(), false);
        // Local values are relative to the parent, so this has to follow the attachment.
        TransformExtension::ResetLocal(*Place());
        m_highlight->Play();
        m_speakerReset = speaker->OnResetAsObservable().Subscribe([this] { m_highlight->Stop(); });  // it lets go of us
    }
}

void EntitySpeakerFollower::PlayHighlight(const std::string& effectName) {
    // Activation is what lets the next text request pass the filter in `Initialize`.
    Self()->SetActive(true);
    m_highlight->SetupEffect(effectName);
}

void EntitySpeakerFollower::StopHighlight() {
    m_highlight->Stop();
    Self()->SetActive(false);
}

void EntitySpeakerFollower::ResetBeforeSceneLoad() {
    // Leaves the speaker before the old parent is set. If there was no parent at initialization,
    // the detached state remains.
    Detach(false);
    if (m_originalParent) {
        Place()->SetParent(m_originalParent, false);
    }
    // The effect is stopped before the next call releases it.
    StopHighlight();
    m_highlight->ResetBeforeSceneLoad();
}

}  // namespace Fennic::Velin
