// Runs the title scene, which is the memory room with a menu in front. It goes through these steps:
//
//     loading     all sound is paused and the loading screen is up, until the room is ready
//     opening     music, the fade from black, and the room's opening timeline
//     waiting     for any button
//     news        what the player is told only once: the memory room's button, and a message of the community panel
//     menu        continue starts the auto-save or a new game; the memory room's button lets him walk
//
// When the player comes back because his saved game cannot be continued, the menu offers a new one instead of news.
//
// The scene's descriptor must not be of an event kind: see MemoryRoomEntryPoint.h.
#pragma once

#include "engine/core/hub/ParamStartGame.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/services/TextRef.h"

namespace FNSound {
class FNSRegion;
class FNSSource;
}  // namespace FNSound
namespace Fennic::Solvane::MemoryRoom {
class IMemoryRoomDirector;
class IMemoryRoomSaveDataLoader;
class MemoryRoomEntryPoint;
class MemoryRoomFadeProxy;
}  // namespace Fennic::Solvane::MemoryRoom
namespace Fennic::Solvane::MemoryStorage {
class MemoryStorageSystem;
}
namespace Fennic::Solvane::Pause {
class IPauseActivatable;
}

namespace Fennic::Solvane::TitleMenu {

class TitleMenuController;

class TitleEntryPoint final : public Host::Component {
    HOST_TYPE(TitleEntryPoint, Host::Component, HOST_FIELD(m_transitionFadeDuration), HOST_FIELD(m_decisionSound),
              HOST_FIELD(m_playTitleBGM), HOST_FIELD(m_playTitleBGMAfterFirstEnding),
              HOST_FIELD(m_memoryRoomButtonReleasedLocalizedString),
              HOST_FIELD(m_secondTitleDiscordMessageLocalizedString),
              HOST_FIELD(m_firstEpisodeClearedDiscordMessageLocalizedString), HOST_FIELD(m_saveRefusedLocalizedString),
              HOST_FIELD(m_wayToMenu), HOST_OPERATION(ReturnToMenu), HOST_INJECT(m_titleMenuController),
              HOST_INJECT(m_memoryRoomDirector), HOST_INJECT(m_memoryRoomSaveDataLoader),
              HOST_INJECT(m_memoryRoomEntryPoint), HOST_INJECT(m_pauseActivatable), HOST_INJECT(m_memoryStorageSystem),
              HOST_INJECT(m_memoryRoomFadeProxy))

public:
    /// Returns a player who is walking about the room to the menu.
    void ReturnToMenu() { ReturnToMenuAsync(Lifetime()).Forget(); }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    using Token = Host::CancellationToken;

    Host::Task<> InitializeInternalAsync(Token token);
    Host::Task<> LoadAsync(Token token);
    Host::Task<> PlayOpeningAsync(Token token);
    Host::Task<> WaitAnyButtonPressedAsync(Token token) const;
    Host::Task<> RevealMemoryRoomAsync(Token token);
    Host::Task<> TellNewsAsync(Token token);
    Host::Task<> OpenCommunityPanelAsync(Host::TextRef message, Token token);

    Host::Task<> OfferNewGameAsync(Token token);
    Host::Task<> OnContinueEnteredAsync(Token token);
    Host::Task<> StartGameAsync(Velin::ParamStartGame game, Token token);
    void OnMemoryRoomEntered();
    /// Places the player before the menu, which does not follow him.
    static void FaceMenu();
    Host::Task<> ReturnToMenuAsync(Token token);
    void ShowWayToMenu(bool isShown) const;
    const Host::Ref<FNSound::FNSRegion>& Music() const;

    float m_transitionFadeDuration = 0.75f;         // seconds of the fade in, and of the fade out on continue
    Host::Ref<FNSound::FNSSource> m_decisionSound;  // played when the player presses any button
    Host::Ref<FNSound::FNSRegion> m_playTitleBGM;
    Host::Ref<FNSound::FNSRegion> m_playTitleBGMAfterFirstEnding;
    Host::TextRef m_memoryRoomButtonReleasedLocalizedString;
    Host::TextRef m_secondTitleDiscordMessageLocalizedString;          // the community panel's text before any ending
    Host::TextRef m_firstEpisodeClearedDiscordMessageLocalizedString;  // and after the first
    Host::TextRef m_saveRefusedLocalizedString;                        // asks whether to begin a new game
    Host::Ref<Host::SceneObject> m_wayToMenu;  // stands in the room while the player walks about it

    Host::Ref<TitleMenuController> m_titleMenuController;
    Host::Ref<MemoryRoom::IMemoryRoomDirector> m_memoryRoomDirector;
    Host::Ref<MemoryRoom::IMemoryRoomSaveDataLoader> m_memoryRoomSaveDataLoader;
    Host::Ref<MemoryRoom::MemoryRoomEntryPoint> m_memoryRoomEntryPoint;
    Host::Ref<Pause::IPauseActivatable> m_pauseActivatable;
    Host::Ref<MemoryStorage::MemoryStorageSystem> m_memoryStorageSystem;
    Host::Ref<MemoryRoom::MemoryRoomFadeProxy> m_memoryRoomFadeProxy;

    // The story's progress when the title scene was opened.
    bool m_isChapOneCleared = false;
    bool m_isMemoryRoomReleasedOnce = false;
};

}  // namespace Fennic::Solvane::TitleMenu
