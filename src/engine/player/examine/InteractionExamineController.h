// Lets the player examine things one by one, until his examine power is used up:
//
//     const auto& examine = VelinManager::Interaction()->Examine();
//     examine->RegisterEntity(trigger, parameter);    // for each thing, in the same frame as the rest
//     examine->SetExaminePowerLimit(3);
//     examine->Continue();                            // and again after each block that the sequence has played
//
// Each click is counted in the saved state of the current sequence. The remaining power is calculated from the counts
// of all registered things, so it is correct after loading a save too. The controller also holds the investigation's
// tables.
#pragma once

#include "engine/player/examine/ParamEntityInteractionExamine.h"
#include "engine/player/interaction/BaseInteractionController.h"
#include "engine/text/tables/ParamText.h"

#include <map>
#include <memory>
#include <optional>

namespace Fennic::Velin {

class DataDiagram;
class DataFact;
class DataFactCombination;
class DataReplay;
class DataSubject;
class DataSubjectInfo;
class EntityTempExamine;
class ObjExamineBox;
class ObjExamineReticle;

class InteractionExamineController final : public BaseInteractionControllerOf<ParamEntityInteractionExamine>,
                                           public IInteractionExamineController {
    using Parameter = std::shared_ptr<ParamEntityInteractionExamine>;

public:
    using Text = std::shared_ptr<IReadOnlyParamTextDescriptions>;

    InteractionExamineController();
    ~InteractionExamineController() override;

    void OnVelinStart() override;
    void OnVelinClose() override;

    // ==== Examining ====

    /// Lets the player examine the next thing, or ends the interaction when no power is left.
    void Continue() override;

    /// The examine power at the start. Below 1 there is no limit, and only `ForceEnd` ends the interaction.
    int ExaminePowerLimit() const { return m_examinePowerLimit; }
    void SetExaminePowerLimit(int limit) { m_examinePowerLimit = limit; }

    /// The remaining examine power, which may be negative. Always 1 without a limit, and -1 before the first start.
    int RemainingExamine() const override { return _reactiveRemainingExamine.Value(); }
    Host::ReadOnlyValue<int> ReactiveRemainingExamine() const { return _reactiveRemainingExamine.ReadOnly(); }

    int LastExaminedCount() const override { return m_lastExaminedCount; }

    /// Publish the parameter of a thing when the player's pointer enters it while the controller is focused, and when
    /// the pointer leaves it at any time.
    Host::Observable<Parameter> OnExaminablePointerEnterAsObservable() const {
        return _subjectOnExaminablePointerEnter;
    }
    Host::Observable<Parameter> OnExaminablePointerExitAsObservable() const { return _subjectOnExaminablePointerExit; }

    /// Take a popup from its pool. Return an empty reference when the hub has no template for it.
    Host::Ref<ObjExamineReticle> MakeReticle();
    Host::Ref<ObjExamineBox> MakeBox();

    // ==== The investigation's tables, loaded once the engine is ready. A table that the story lacks has no rows ====

    const Host::Ref<DataDiagram>& Diagram() const { return m_diagram; }
    const Host::Ref<DataSubject>& Subject() const { return m_subject; }
    const Host::Ref<DataSubjectInfo>& SubjectInfo() const { return m_subjectInfo; }
    const Host::Ref<DataFactCombination>& FactCombination() const { return m_factCombination; }
    const Host::Ref<DataReplay>& Replay() const { return m_replay; }
    const Host::Ref<DataFact>& Fact() const { return m_fact; }

    // ==== Texts in the windows of the examine UI: InteractionExamineControllerText.cpp ====

    /// How long a text stays open while the player fast-forwards, in seconds.
    static constexpr float TimerMaxTextSoftSkip = 1.0f / 30;

    void RequestExamineTextWindow(Text data) { _subjectTextWindowRequested.Publish(std::move(data)); }
    void RequestExamineTextClose() { _subjectTextWindowCloseRequested.Publish(); }
    Host::Observable<Text> TextWindowRequestedAsObservable() const { return _subjectTextWindowRequested; }
    Host::Observable<Host::Unit> TextWindowCloseRequestedAsObservable() const {
        return _subjectTextWindowCloseRequested;
    }

    /// Whether a text waits for the player's input. `RequestReleaseWaitingForTextInput` ends the wait and closes the
    /// text.
    bool WaitingForTextInput() const { return m_waitingForTextInput; }
    void SetWaitingForTextInput(bool isWaiting = true) { m_waitingForTextInput = isWaiting; }
    void RequestReleaseWaitingForTextInput() override;

    /// Waits until the player has read or skipped the text. A cancellation also closes the text.
    Host::Task<> WaitTextAsync(Host::CancellationToken token);

private:
    struct Pools;

    void OnTriggerRegistered(const Trigger& trigger) override;
    void FollowPointer(const Trigger& trigger, const Parameter& parameter);
    void OnEntityExamined(const Host::Ref<EntityTempExamine>& thing);
    Host::Task<> FinishExaminationAsync(Host::Ref<EntityTempExamine> thing, Parameter parameter);
    void AbandonExamination();
    void RecalculateRemainingCount();
    void LoadTables();

    void FollowTextChannel();
    void UpdateAutoProgress();
    void CloseText();

    int m_examinePowerLimit = 0;
    Host::ReactiveValue<int> _reactiveRemainingExamine{-1};
    int m_lastExaminedCount = -1;
    std::map<int, Parameter> m_parameters;  // by index: a thing that has gone has still used up its power
    std::optional<Host::CancellationSource> m_examination;  // from a click to the step after it
    std::unique_ptr<Pools> m_pools;
    Host::Subject<Parameter> _subjectOnExaminablePointerEnter;
    Host::Subject<Parameter> _subjectOnExaminablePointerExit;

    Host::Ref<DataDiagram> m_diagram;
    Host::Ref<DataSubject> m_subject;
    Host::Ref<DataSubjectInfo> m_subjectInfo;
    Host::Ref<DataFactCombination> m_factCombination;
    Host::Ref<DataReplay> m_replay;
    Host::Ref<DataFact> m_fact;

    bool m_waitingForTextInput = false;
    float _timeTextCompleted = 0;     // seconds for which a complete text has waited in auto mode
    float _timeSinceFastForward = 0;  // seconds of fast-forwarding that no text has used up yet
    Host::Subject<Text> _subjectTextWindowRequested;
    Host::Subject<Host::Unit> _subjectTextWindowCloseRequested;
};

}  // namespace Fennic::Velin
