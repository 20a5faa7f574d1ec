/*
 * Checks when sequence components begin, queue, refuse or cancel a play, and what becomes of their
 * assets and objects. A test describes its components as JSON texts, which ComponentRig puts into
 * one scene; it then starts plays and compares the tasks and the trace with what it expects. Steps
 * write their names into the shared trace, and StateOf empties that trace when it looks at an
 * unfinished play, so the order of the checks matters.
 */
#include "engine/scenes/SceneRig.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "host/objects/Destruction.h"
#include "host/panel/Widget.h"

namespace Fennic::Velin {
namespace {

using LoadState = BaseSequenceComponent::LoadStateType;

/// Sequence components in a scene without a descriptor, so that nothing loads them. Each is given by its name and its
/// fields. The assets "A" and "B" have one step each, "a" and "b".
struct ComponentRig : SceneRig {
    // Finishes loading the room first, so that Get can find the objects at once. Only "A" sets an
    // input value, the 4 that a later test gets back as the result of its play.
    explicit ComponentRig(const std::vector<std::pair<std::string, std::string>>& components)
        : SceneRig({.scenes = {{"Room", Objects(components)}},
                    .assets = {{"A", R"({"m_inputValueOnPlay": {"Index": 4}, "m_commandList": [)" + Steps("a") + "]}",
                                "DataSequence"},
                               {"B", R"({"m_commandList": [)" + Steps("b") + "]}", "DataSequenceMinimal"}}}) {
        Finish(Scenes().LoadSceneAsync("Room", true));
    }

    // "Owned" comes first, so that each component can be added with a leading comma. The fields
    // become the inside of one pair of braces in the component list, and so a text may close that
    // pair and open another.
    static std::string Objects(const std::vector<std::pair<std::string, std::string>>& components) {
        std::string objects = R"({"$name": "Owned", "$id": "owned"})";
        for (const auto& [name, fields] : components) {
            objects += fmt::format(R"(, {{"$name": "{}", "$components": [{{{}}}]}})", name, fields);
        }
        return objects;
    }

    template <class T = BaseSequenceComponent>
    static Host::Ref<T> Get(std::string_view name) {
        // The object has to exist, as the result of the search is used unchecked.
        return Find(name)->Get<T>();
    }
};

// The comma is written only before actual fields, as JSON allows none at the end of an object.
std::string Embed(const std::string& steps, const std::string& fields = "") {
    return fmt::format(R"("$type": "SequenceComponentEmbed", "m_commands": [{}]{}{})", Steps(steps),
                       fields.empty() ? "" : ", ", fields);
}

/// "plays", "refused", "waits", "cancelled", or its result.
std::string StateOf(const Host::Task<int>& play) {
    // An unfinished play counts as playing if a step has written into the trace since it was last
    // taken. Asking again about the same hanging play would therefore give "waits".
    if (!play.IsDone()) {
        return TakeTrace().empty() ? "waits" : "plays";
    }
    try {
        // A finished play is judged by its result alone, and the trace stays as it is. A cancelled
        // one throws from Result, which gives the third word.
        return play.Result() == BaseSequenceComponent::NotPlayed ? "refused" : std::to_string(play.Result());
    } catch (const Host::CancelledException&) {
        return "cancelled";
    }
}

TEST(SequenceComponent, ItsSettingsDecideWhetherAPlayBegins) {
    // The three words are for a play with nothing running, a second play of the same component,
    // and a play while "Foreign" runs.
    const struct {
        std::string fields;
        std::string whenIdle, whilePlaying, besideForeign;
    } cases[] = {
        {"", "plays", "waits", "waits"},
        {R"("m_waitUntilPlayable": false)", "plays", "refused", "refused"},
        {R"("m_bypassAnotherSequence": true)", "plays", "waits", "plays"},
        {R"("m_processParallelly": true)", "plays", "waits", "plays"},
        {R"("m_processModeOnPlay": "OnlyOnce")", "plays", "refused", "refused"},
        {R"("m_processModeOnPlay": "FromCommandOnly")", "refused", "refused", "refused"},
    };
    // "Foreign" takes place 0, so the size of the list names the cases "1" to "6", which the index
    // below counts through again.
    std::vector<std::pair<std::string, std::string>> components{{"Foreign", Embed("hang")}};
    for (const auto& each : cases) {
        components.emplace_back(std::to_string(components.size()), Embed("hang", each.fields));
    }
    ComponentRig rig(components);
    for (int index = 1; const auto& [fields, whenIdle, whilePlaying, besideForeign] : cases) {
        SCOPED_TRACE(fields);
        const auto component = rig.Get(std::to_string(index++));
        Host::CancellationSource source;
        const auto stopAll = [&] {
            // All plays of a round hold tokens of this source, so one call ends the running and
            // the waiting ones. The source is replaced as well, or the next plays would start with
            // a cancelled token.
            std::exchange(source, {}).Cancel();
            rig.world.Run();
            EXPECT_FALSE(component->IsProcessing() || VelinManager::Sequence()->IsAnyPlaying());
            // Drops leftover names, which StateOf would otherwise take for steps of the next play.
            TakeTrace();
        };
        EXPECT_EQ(StateOf(component->PlayAsync(source.Token())), whenIdle);
        EXPECT_EQ(StateOf(component->PlayAsync(source.Token())), whilePlaying);
        stopAll();

        EXPECT_EQ(StateOf(rig.Get("Foreign")->PlayAsync(source.Token())), "plays");
        // The default waits here, but "OnlyOnce" refuses: its play from the first round counts
        // although it was cancelled.
        EXPECT_EQ(StateOf(component->PlayAsync(source.Token())), besideForeign);
        stopAll();

        // A command plays it in any mode and beside any sequence, but never waits.
        EXPECT_EQ(StateOf(rig.Get("Foreign")->PlayAsync(source.Token())), "plays");
        EXPECT_EQ(StateOf(component->PlayByCommandAsync(false, source.Token())), "plays");
        EXPECT_EQ(StateOf(component->PlayByCommandAsync(false, source.Token())), "refused");
        // The refused command has not disturbed the play that the first command began.
        EXPECT_TRUE(component->IsProcessing());
        stopAll();
    }
}

TEST(SequenceComponent, WaitingPlaysGoOnInOrderHoweverTheRunningOneEnds) {
    ComponentRig rig({{"Talk", Embed("wait, wait")}});
    const auto talk = rig.Get("Talk");
    std::vector<int> ends;
    const auto listening = talk->OnEndAsObservable().Subscribe([&](int result) { ends.push_back(result); });

    // The number passed in is what the play returns at its end. This play begins at once, and the
    // following ones queue behind it, since by default a component waits until it can play.
    const auto stopped = talk->PlayAsync(1);
    const auto negative = talk->PlayAsync(-2);
    const Host::CancellationSource impatient;
    const auto givenUp = talk->PlayAsync(3, impatient.Token());
    talk->Play(4);
    // Ends only the running play 1; the queued -2 and 4 still get their turn.
    talk->StopPlaying();
    impatient.Cancel();
    rig.world.Run();
    rig.Finish(talk->PlayAsync(5));

    EXPECT_EQ(StateOf(stopped), "cancelled");
    EXPECT_EQ(StateOf(negative), "-2");
    EXPECT_EQ(StateOf(givenUp), "cancelled");
    // Of the five plays, 1 was stopped and 3 given up, while -2 ended normally but its negative
    // result was not passed on to the listener.
    EXPECT_EQ(ends, (std::vector{4, 5}));

    // Started by command, a play does report its negative result.
    rig.Finish(talk->PlayByCommandAsync(-6, false, {}));
    EXPECT_EQ(ends.back(), -6);
}

TEST(SequenceComponent, APlayThatCannotLoadDoesNotStrandTheQueue) {
    ComponentRig rig({{"First", Embed("wait")},
                      {"Empty", R"("$type": "SequenceComponentScriptable")"},
                      {"Lost", R"("$type": "SequenceComponentAddressable", "m_referenceSequence": "Nothing")"},
                      {"Slow", R"("$type": "SequenceComponentAddressable", "m_referenceSequence": "A")"},
                      {"Last", Embed("last")}});
    // "Empty" has no sequence and "Lost" names an unknown address, so both fail in the middle of
    // the queue.
    for (const char* const name : {"First", "Empty", "Lost", "Slow"}) {
        rig.Get(name)->Play();
    }
    // Waiting for the last play is enough, as it gets its turn only after those before it have
    // played or given up.
    rig.Finish(rig.Get("Last")->PlayAsync());
    EXPECT_EQ(TakeTrace(), "wait a last");
    EXPECT_EQ(rig.Get("Lost")->LoadState(), LoadState::Cancelled);
    EXPECT_TRUE(rig.HasLogged("Nothing"));
}

TEST(SequenceComponent, StoppingAllSendsAwayThePlaysThatHaveNotBegun) {
    const auto loads = [](const std::string& field) {
        return R"("$type": "SequenceComponentAddressable", "m_referenceSequence": "A", )" + field + ": true";
    };
    // The second play of "Running" and that of "Queued" wait for their turn. "Loading" and
    // "Beside" need not wait for others, but their asset is not there yet when all is stopped.
    ComponentRig rig({{"Running", Embed("hang")},
                      {"Queued", Embed("never")},
                      {"Loading", loads(R"("m_bypassAnotherSequence")")},
                      {"Beside", loads(R"("m_processParallelly")")}});
    std::vector<Host::Task<int>> plays;
    for (const char* const name : {"Running", "Running", "Queued", "Loading", "Beside"}) {
        plays.push_back(rig.Get(name)->PlayAsync());
    }
    VelinManager::Sequence()->StopAll();
    EXPECT_TRUE(rig.WaitFor([&] { return std::ranges::all_of(plays, &Host::Task<int>::IsDone); }));
    EXPECT_EQ(TakeTrace(), "hang");
    // Leaves out the first play, the only one that had begun.
    for (const auto& play : plays | std::views::drop(1)) {
        EXPECT_EQ(StateOf(play), "cancelled");
    }
    // Stopping all holds only for the plays of that moment; a later one loads and runs as usual.
    rig.Finish(rig.Get("Loading")->PlayAsync());
    EXPECT_EQ(TakeTrace(), "a");
}

TEST(SequenceComponent, ParallelPlaysGiveWayByPriority) {
    const auto parallel = [](int priority) {
        return Embed("hang", fmt::format(R"("m_processParallelly": true, "m_usePararellAutoCancel": true,
                                            "m_pararellPriority": {})",
                                         priority));
    };
    ComponentRig rig({{"Low", parallel(5)}, {"High", parallel(7)}, {"Equal", parallel(7)}, {"Normal", Embed("wait")}});
    const auto high = rig.Get("High")->PlayAsync();
    // Priority 5 loses against the running 7.
    EXPECT_EQ(StateOf(rig.Get("Low")->PlayAsync()), "refused");
    const auto equal = rig.Get("Equal")->PlayAsync();
    // At equal priority the newcomer wins, so 7 replaces 7.
    EXPECT_EQ(StateOf(high), "cancelled");
    // A sequence that is not parallel sends the parallel one away, whatever its priority.
    rig.Get("Normal")->Play();
    EXPECT_EQ(StateOf(equal), "cancelled");
    EXPECT_EQ(StateOf(rig.Get("Low")->PlayAsync()), "plays");
}

TEST(SequenceComponent, ItsEndCancelsItsPlaysAndDestroysItsObjects) {
    ComponentRig rig(
        {{"Stops", Embed("wait, never", R"("m_autoCancelOnDestroy": true, "m_objectReferences": ["#owned"])")},
         {"GoesOn", Embed("wait, on", R"("m_bypassAnotherSequence": true)")},
         {"Queued", Embed("never")}});
    std::vector<Host::Task<int>> plays;
    // "Stops" runs, the first "GoesOn" runs beside it, and the second "GoesOn" and "Queued" wait.
    for (const char* const name : {"Stops", "GoesOn", "GoesOn", "Queued"}) {
        plays.push_back(rig.Get(name)->PlayAsync());
    }
    for (const char* const name : {"Stops", "GoesOn", "Queued"}) {
        Host::DestroyNow(Find(name));
    }
    rig.world.Run(3);
    // Without m_autoCancelOnDestroy the sequence of "GoesOn" reaches its second step even though
    // its component is gone. "Stops" never gets to "never".
    EXPECT_EQ(TakeTrace(), "wait wait on");
    // Even the play whose sequence went on is cancelled for its caller.
    for (const auto& play : plays) {
        EXPECT_EQ(StateOf(play), "cancelled");
    }
    EXPECT_FALSE(Find("Owned"));
    EXPECT_FALSE(VelinManager::Sequence()->IsAnyPlaying());
}

TEST(SequenceComponent, AssetsAreAssignedAwaitedAndReleased) {
    ComponentRig rig({{"Waits", R"("$type": "SequenceComponentScriptable", "m_waitLoadIfEmpty": true)"},
                      {"Empty", R"("$type": "SequenceComponentScriptable")"},
                      {"Loads", R"("$type": "SequenceComponentAddressable", "m_referenceSequence": "A")"}});
    const auto asset = [](const std::string& address) { return Host::Assets::BuiltIn<BaseDataSequence>(address); };
    const auto waits = rig.Get<SequenceComponentScriptable>("Waits");
    // With m_waitLoadIfEmpty the load stays open until a sequence is assigned, and the play waits
    // along with it.
    const auto load = waits->LoadCommandsAsync();
    const auto play = waits->PlayAsync();
    rig.world.Run(3);
    EXPECT_EQ(waits->LoadState(), LoadState::Processing);
    waits->SetDataSequence(asset("B"));
    rig.Finish(play);
    waits->SetDataSequence(asset("A"));
    EXPECT_EQ(rig.Finish(waits->PlayAsync()), 4);
    EXPECT_EQ(TakeTrace(), "b a");
    EXPECT_EQ(waits->Processor()->Name(), "Waits[A]");

    const auto empty = rig.Get<SequenceComponentScriptable>("Empty");
    // Without that setting, loading with no sequence ends at once with false.
    EXPECT_FALSE(rig.Finish(empty->LoadCommandsAsync()));
    EXPECT_FALSE(empty->Processor()->ReaderPreloads());
    empty->SetDataSequence(asset("A"));
    EXPECT_EQ(StateOf(empty->PlayAsync()), "refused") << "until it is loaded again";
    EXPECT_TRUE(rig.Finish(empty->LoadCommandsAsync()));

    const int handles = rig.Handles();
    for (int round = 0; round < 2; ++round) {
        rig.Get("Loads")->SetMarkNeedsReload();
        // The second round must give back the handle of the first, or the count would be two above
        // the start.
        rig.Finish(rig.Get("Loads")->LoadCommandsAsync());
        EXPECT_EQ(rig.Handles(), handles + 1);
    }
    Host::DestroyNow(Find("Loads"));
    EXPECT_EQ(rig.Handles(), handles);
}

TEST(SequenceWidget, SwitchesItsButtonOffWhileAPressWouldPlayNothing) {
    const auto button = [](const std::string& sequence) {
        // Closes the braces that Objects opens and leaves the last pair open, which gives three
        // components on one object: button, widget and sequence.
        return R"("$type": "Button"}, {"$type": "SequenceWidget"}, {)" + sequence;
    };
    ComponentRig rig({{"Again", button(Embed("hang"))},
                      {"Once", button(Embed("a", R"("m_processModeOnPlay": "OnlyOnce")"))},
                      {"Loads", button(R"("$type": "SequenceComponentAddressable", "m_referenceSequence": "A")")}});
    const auto isOn = [&](std::string_view name) {
        // Gives the widget time to follow the state of its sequence.
        rig.world.Run(2);
        return rig.Get<Host::Widget>(name)->IsInteractable();
    };
    EXPECT_TRUE(isOn("Again") && isOn("Once") && isOn("Loads"));
    rig.Finish(rig.Get("Once")->PlayAsync());
    EXPECT_TRUE(isOn("Again") && !isOn("Once"));
    rig.Get("Again")->Play();
    EXPECT_FALSE(isOn("Again"));
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

}  // namespace
}  // namespace Fennic::Velin
