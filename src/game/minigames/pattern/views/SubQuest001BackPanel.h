// The panel behind the pattern game. It has a window that opens, sub-windows and decorations that appear one by one,
// the player's lives, and two banners that announce events. Copy the template "PatternGame/BackPanel" to make one.
//
//     panel->SetCutIn(CutInType::GameStart);
//     panel->StartCutInA();
//     co_await panel->OpenWindowRoutine(token);
//     panel->EndCutInA();
//
// The panel's animators restart whenever it is activated, so their first states must be "Closed" and "Disabled". All
// tasks of the panel end when it is destroyed.
#pragma once

#include "game/minigames/pattern/CutInType.h"
#include "game/minigames/pattern/views/SubQuest001BackPanelColorSetting.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Host {
class StateAnimator;
class Visual;
}  // namespace Host

namespace Fennic::Solvane::Localization {
class LocalizedSpriteEvent;
}

namespace Fennic::Solvane::SubQuest {

class SubQuest001BackPanelColorController;
class SubQuest001CutIn;
class SubQuest001CutInSetting;
class SubQuest001SoundEvent;

class SubQuest001BackPanel final : public Host::Component {
    HOST_TYPE(SubQuest001BackPanel, Host::Component, HOST_FIELD(m_references), HOST_FIELD(m_params),
              HOST_FIELD(m_cutInSetting), HOST_OPERATION(OpenWindow), HOST_OPERATION(CloseSuccessWindow),
              HOST_OPERATION(CloseFailedWindow), HOST_OPERATION(DisableWindow), HOST_OPERATION(ShuffleMiniWindows),
              HOST_OPERATION(LifeReflesh), HOST_OPERATION(SubLife), HOST_OPERATION(HideLife), HOST_OPERATION(Caution),
              HOST_OPERATION(SetCutIn), HOST_OPERATION(StartCutInA), HOST_OPERATION(EndCutInA),
              HOST_OPERATION(StartCutInB), HOST_OPERATION(EndCutInB), HOST_OPERATION(PlayCutInA),
              HOST_OPERATION(PlayCutInB), HOST_OPERATION(ChangeColorSafe), HOST_OPERATION(ChangeColorWarning),
              HOST_OPERATION(ChangeColorError), HOST_OPERATION(ChangeColorGameStart))

    using Token = Host::CancellationToken;
    using Animator = Host::Ref<Host::StateAnimator>;
    using ObjectRef = Host::Ref<Host::SceneObject>;
    using Mood = SubQuest001BackPanelColorSetting::State;

public:
    struct References {
        HOST_TYPE(References, void, HOST_FIELD(MainWindowAnimator), HOST_FIELD(CutIn),
                  HOST_FIELD(DynamicDecorationParent), HOST_FIELD(CautionAnimator), HOST_FIELD(LifePivot),
                  HOST_FIELD(LifePrefab), HOST_FIELD(ColorController), HOST_FIELD(Sound), HOST_FIELD(CutInARenderer),
                  HOST_FIELD(CutInBRenderer), HOST_FIELD(WindowAnimators), HOST_FIELD(Decorations),
                  HOST_FIELD(MiniWindows), HOST_FIELD(MiniWindowsPivots), HOST_FIELD(CutInTextA_0),
                  HOST_FIELD(CutInTextA_1), HOST_FIELD(CutInTextB))

        Animator MainWindowAnimator;  // has the states "Closed", "OpenWindow", "FadeOutWindow" and "CloseWindow"
        Host::Ref<SubQuest001CutIn> CutIn;
        ObjectRef DynamicDecorationParent;     // the game places it in line with the NPC's heart, as the player sees it
        Animator CautionAnimator;              // has the state "Caution"; may be empty
        Host::Ref<Host::Transform> LifePivot;  // the lives are placed in a row along its x axis
        ObjectRef LifePrefab;                  // its animator needs the state "Lock", which plays when the life is lost
        Host::Ref<SubQuest001BackPanelColorController> ColorController;
        Host::Ref<SubQuest001SoundEvent> Sound;
        Host::Ref<Host::Visual> CutInARenderer;  // the surfaces of the two banners
        Host::Ref<Host::Visual> CutInBRenderer;
        std::vector<Animator> WindowAnimators;  // sub-windows, with the states "Disabled" and "WakeUp"
        std::vector<ObjectRef> Decorations;
        std::vector<ObjectRef> MiniWindows;        // the panel moves and hides them, but only content can show them
        std::vector<ObjectRef> MiniWindowsPivots;  // at least one for each mini window, or none of them moves
        Host::Ref<Localization::LocalizedSpriteEvent> CutInTextA_0;
        Host::Ref<Localization::LocalizedSpriteEvent> CutInTextA_1;
        Host::Ref<Localization::LocalizedSpriteEvent> CutInTextB;
    };

    struct Params {
        HOST_TYPE(Params, void, HOST_FIELD(LifeMargin), HOST_FIELD(DecorationEnableDelayTime),
                  HOST_FIELD(DecorationWindowTime), HOST_FIELD(CutInTime))

        float LifeMargin = 0;                 // metres from one life to the next
        float DecorationEnableDelayTime = 0;  // seconds until the decorations appear
        float DecorationWindowTime = 0;       // seconds to wait after that
        float CutInTime = 0;                  // seconds that `PlayCutInA` and `PlayCutInB` show their banner
    };

    const ObjectRef& DynamicDecoration() const { return m_references.DynamicDecorationParent; }
    const Host::Ref<SubQuest001BackPanelColorController>& ColorController() const {
        return m_references.ColorController;
    }

    // ---- The window ----

    /// Opens the window, starts the sub-windows, and shows the decorations.
    Host::Task<> OpenWindowRoutine(Token token);

    /// Both remove the lives and start to close the window, without waiting until it is closed.
    /// `CloseFailedWindowRoutine` also hides the decorations.
    Host::Task<> CloseWindowRoutine(Token token);
    Host::Task<> CloseFailedWindowRoutine(Token token);

    /// The same three operations with their banners, for content to call.
    void OpenWindow() { PlayOpenWindow().Forget(); }
    void CloseSuccessWindow() { PlayCloseSuccessWindow().Forget(); }
    void CloseFailedWindow() { PlayCloseFailedWindow().Forget(); }

    /// Closes the window at once, without an animation.
    void DisableWindow();

    /// Moves the mini windows to randomly chosen pivots, one after the other.
    void ShuffleMiniWindows() { ShuffleMiniWindowsAsync().Forget(); }

    // ---- Lives ----

    /// Replaces the shown lives by `count` new ones.
    void LifeReflesh(int count);

    /// Marks the last remaining life as lost, and plays the caution. If no life is left, only the sound plays.
    void SubLife();
    void HideLife();
    void Caution();

    // ---- Banners ----

    /// Sets the event that the banners announce: its sounds, and the pictures and colour of its banner.
    void SetCutIn(CutInType type);
    void StartCutInA();
    void EndCutInA();
    void StartCutInB();
    void EndCutInB();

    /// Start a banner, and end it after `CutInTime` seconds.
    void PlayCutInA() { PlayA().Forget(); }
    void PlayCutInB() { PlayB().Forget(); }

    // ---- Moods. Unless it is instant, a change blends over one second ----

    void ChangeColorSafe(bool instant) { ChangeColor(Mood::Safe, instant); }
    void ChangeColorWarning(bool instant) { ChangeColor(Mood::Warning, instant); }
    void ChangeColorError(bool instant) { ChangeColor(Mood::Error, instant); }
    void ChangeColorGameStart(bool instant) { ChangeColor(Mood::GameStart, instant); }

protected:
    void OnCreated() override;

private:
    Host::Task<> PlayOpenWindow();
    Host::Task<> PlayCloseSuccessWindow();
    Host::Task<> PlayCloseFailedWindow();
    Host::Task<> PlayA();
    Host::Task<> PlayB();

    Host::Task<> EnableDecrators(Token token);
    void HideDecorations() const;
    Host::Task<> ShuffleMiniWindowsAsync();
    std::vector<glm::vec3> DrawMiniWindowPlaces() const;

    void CallCutInStartSound() const;
    void CallCutInEndSound() const;
    void ChangeColor(Mood mood, bool instant) const;

    References m_references;
    Params m_params;
    Host::Ref<SubQuest001CutInSetting> m_cutInSetting;

    std::vector<Animator> m_lifes;
    int m_currentLife = 0;  // how many of the lives are not lost yet
    CutInType m_currentCutInType = CutInType::GameStart;
};

}  // namespace Fennic::Solvane::SubQuest
