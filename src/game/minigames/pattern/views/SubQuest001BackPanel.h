// The panel behind the pattern game: a window that opens, sub-windows and decorations that wake up one by one, the
// player's lives, and two banners that announce what happens. "PatternGame/BackPanel" is the template to copy.
//
//     panel->SetCutIn(CutInType::GameStart);
//     panel->StartCutInA();
//     co_await panel->OpenWindowRoutine(token);
//     panel->EndCutInA();
//
// Its animators start anew whenever it is switched on, so their first states must be "Closed" and "Disabled". All its
// waits end with it.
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
        ObjectRef DynamicDecorationParent;     // a game puts it where the player sees the NPC's heart
        Animator CautionAnimator;              // has the state "Caution"; may be empty
        Host::Ref<Host::Transform> LifePivot;  // the lives stand in a row along its x axis
        ObjectRef LifePrefab;                  // its animator has the state "Lock", for a life that is lost
        Host::Ref<SubQuest001BackPanelColorController> ColorController;
        Host::Ref<SubQuest001SoundEvent> Sound;
        Host::Ref<Host::Visual> CutInARenderer;  // the surfaces of the two banners
        Host::Ref<Host::Visual> CutInBRenderer;
        std::vector<Animator> WindowAnimators;  // of the sub-windows, with the states "Disabled" and "WakeUp"
        std::vector<ObjectRef> Decorations;
        std::vector<ObjectRef> MiniWindows;        // the panel places and hides them; only content shows them
        std::vector<ObjectRef> MiniWindowsPivots;  // with fewer of these than mini windows, none is placed or moved
        Host::Ref<Localization::LocalizedSpriteEvent> CutInTextA_0;
        Host::Ref<Localization::LocalizedSpriteEvent> CutInTextA_1;
        Host::Ref<Localization::LocalizedSpriteEvent> CutInTextB;
    };

    struct Params {
        HOST_TYPE(Params, void, HOST_FIELD(LifeMargin), HOST_FIELD(DecorationEnableDelayTime),
                  HOST_FIELD(DecorationWindowTime), HOST_FIELD(CutInTime))

        float LifeMargin = 0;                 // metres from one life to the next
        float DecorationEnableDelayTime = 0;  // seconds before the decorations come on
        float DecorationWindowTime = 0;       // seconds after that
        float CutInTime = 0;                  // seconds for which a banner shows that the panel ends by itself
    };

    const ObjectRef& DynamicDecoration() const { return m_references.DynamicDecorationParent; }
    const Host::Ref<SubQuest001BackPanelColorController>& ColorController() const {
        return m_references.ColorController;
    }

    // ---- The window ----

    /// Opens the window, wakes the sub-windows, and switches the decorations on.
    Host::Task<> OpenWindowRoutine(Token token);

    /// Both take the lives away, start to close the window, and end at once. Only a failure hides the decorations.
    Host::Task<> CloseWindowRoutine(Token token);
    Host::Task<> CloseFailedWindowRoutine(Token token);

    /// The same three together with their banners, for content.
    void OpenWindow() { PlayOpenWindow().Forget(); }
    void CloseSuccessWindow() { PlayCloseSuccessWindow().Forget(); }
    void CloseFailedWindow() { PlayCloseFailedWindow().Forget(); }

    /// Shows the window as closed, at once.
    void DisableWindow();

    /// Sends the mini windows to newly drawn pivots, one after the other.
    void ShuffleMiniWindows() { ShuffleMiniWindowsAsync().Forget(); }

    // ---- Lives ----

    /// Replaces the lives by `count` fresh ones.
    void LifeReflesh(int count);

    /// Locks the last life that is left, and plays the caution. When none is shown, it only plays its sound.
    void SubLife();
    void HideLife();
    void Caution();

    // ---- Banners ----

    /// Chooses the event whose sounds the banners play, and gives its banner the pictures and the colour of its entry.
    void SetCutIn(CutInType type);
    void StartCutInA();
    void EndCutInA();
    void StartCutInB();
    void EndCutInB();

    /// Start a banner, and end it after `CutInTime`.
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
    int m_currentLife = 0;  // how many of them are not locked yet
    CutInType m_currentCutInType = CutInType::GameStart;
};

}  // namespace Fennic::Solvane::SubQuest
