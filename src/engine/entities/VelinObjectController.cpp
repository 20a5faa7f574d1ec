/*
 * Creates and holds the entities and containers that outlive single scenes, and answers lookups of
 * entities by kind and index. `OnVelinStart` builds the player and the follower and prepares the
 * containers, then subscribes to preload requests, frame updates and scene changes, and these
 * events drive the private methods from then on. Before a scene change the entities are reset;
 * when a scene unloads, those that hang in it are taken out so that they are not destroyed with
 * it. Lookups are passed on to the container, scene or background that holds the entity.
 */
#include "engine/entities/VelinObjectController.h"

#include "engine/characters/AvatarController.h"
#include "engine/characters/CharacterAnimationContainer.h"
#include "engine/characters/CharacterController.h"
#include "engine/core/EntityException.h"
#include "engine/core/contracts/IObjBackground.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/entities/loading/EntityContainerSequenceProp.h"
#include "engine/entities/loading/NonEntityContainerAddressableAssets.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/entities/pictures/EmotionContainer.h"
#include "engine/entities/pictures/EntitySpeakerFollower.h"
#include "engine/entities/pictures/FocusUpTextureContainer.h"
#include "engine/entities/pictures/SpriteContainer.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/scenes/ObjBackground.h"
#include "engine/scenes/VelinSceneController.h"
#include "host/base/Math.h"
#include "host/content/Scenes.h"
#include "host/frame/Clock.h"
#include "host/objects/Clone.h"

#include <fmt/format.h>

#include <algorithm>
#include <ranges>

namespace Fennic::Velin {
namespace {

// The time of a whole fade between 0 and 1. A fade that starts in between takes only its share of
// it.
constexpr float GlobalFadeSeconds = 1;

}  // namespace

// ---- Its life ----

VelinObjectController::VelinObjectController()
    : _props(std::make_shared<EntityContainerSequenceProp>()),
      _characters(std::make_shared<CharacterController>()),
      _avatars(std::make_shared<AvatarController>()),
      _characterAnimations(std::make_shared<CharacterAnimationContainer>()),
      m_effects(std::make_shared<EffectContainer>(true)),
      _emotions(std::make_shared<EmotionContainer>()),
      _spriteContriner(std::make_shared<SpriteContainer>()),
      _windowTextures(std::make_shared<FocusUpTextureContainer>()) {}

void VelinObjectController::OnVelinStart() {
    _characterAnimations->Initialize();
    CreatePlayer();
    _characters->Initialize();
    _avatars->Initialize();
    CreateSpeakerFollower();
    FollowPreloads();
    InitializeEmotions();
    VelinUpdateAsObservable().Subscribe([this] { UpdateGlobalAlpha(); }).AddTo(this);
    Host::Scenes::UnloadingAsObservable()
        .Subscribe([this](const Host::Scene& scene) { DetachOwnEntitiesFrom(scene); })
        .AddTo(this);
    VelinManager::Scenes()
        ->OnBeforeLoadAndUnloadSceneAsObservable()
        .Subscribe([this] { ResetBeforeSceneChange(); })
        .AddTo(this);
    // What it owns survives all scenes, but not the hub.
    WhenDestroyed([this] {
        // May be the second call, after the engine has already closed. The player and the follower
        // are null by then and are skipped, but the containers get `Dispose` again and must accept
        // that.
        OnVelinClose();
        _windowTextures->Dispose();
    });
}

void VelinObjectController::OnVelinClose() {
    _spriteContriner->Clear();
    // The member is emptied before `Dispose` runs, so code that is called during the disposal
    // finds no player here instead of one that is half gone.
    if (const auto player = std::exchange(_entityPlayer, nullptr)) {
        player->Dispose();
    }
    _characters->Dispose();
    _avatars->Dispose();
    _characterAnimations->Dispose();
    _props->Dispose();
    _emotions->Dispose();
    m_effects->Dispose();
    if (const auto follower = std::exchange(m_speakerFollower, nullptr)) {
        follower->Dispose();
    }
    // Set directly and not through `SetCurrentBackground`, so nothing is published when the engine
    // closes.
    _currentBackground = nullptr;
}

void VelinObjectController::CreatePlayer() {
    // Without a template the member stays empty, which is why the reset and `OwnEntities` test it
    // before use.
    if (const auto& source = VelinManager::Prefabs().Player) {
        const auto body = Host::Clone(source);
        body->Survive();
        _entityPlayer = body->Get<EntityPlayer>();
    }
}

void VelinObjectController::CreateSpeakerFollower() {
    if (const auto& source = VelinManager::Prefabs().SpeakerFollower) {
        m_speakerFollower = Host::Clone(source->Get<EntitySpeakerFollower>());
        m_speakerFollower->Self()->Survive();
        m_speakerFollower->Initialize();
    }
}

void VelinObjectController::InitializeEmotions() {
    if (const auto& source = VelinManager::Prefabs().Emotion) {
        LoadWhileBusy(_emotions->InitializeAsync(source->Get<ObjEmotion>()));
    }
}

void VelinObjectController::FollowPreloads() {
    const PreloadController& preloads = *VelinManager::Preloads();
    preloads.PreloadRequestedAsObservable(PreloadDefine::IntType::GlobalProp)
        .Subscribe([this](const PreloadKeys<int>& indices) { LoadWhileBusy(_props->PreloadEntityAsync(indices)); })
        .AddTo(this);
    preloads.PreloadRequestedAsObservable(PreloadDefine::StringType::Sprite)
        .Subscribe(
            [this](const PreloadKeys<std::string>& names) { LoadWhileBusy(_windowTextures->PreloadAsync(*names)); })
        .AddTo(this);
    preloads.PreloadRequestedAsObservable(PreloadDefine::StringType::Effect)
        .Subscribe([this](const PreloadKeys<std::string>& names) {
            LoadWhileBusy(m_effects->PreloadAsync(*names, VelinAddress::GetAddressEffects));
        })
        .AddTo(this);
}

void VelinObjectController::LoadWhileBusy(Host::Task<> load) {
    // Ownership of the task moves to the busy locker. Callers get nothing back, so they cannot
    // learn from here when a load has ended.
    VelinManager::Busy()->ProcessBusyForget(std::move(load), BusyPriorityType::MinorRoutine, this);
}

void VelinObjectController::UpdateGlobalAlpha() {
    const float goal = m_isGlobalVisible ? 1 : 0;
    // With frames of 0.02 seconds the alpha moves by 0.02 each, so a fade from 1 to 0 takes about
    // 50 frames. `MoveTowards` stops at the goal, which keeps the value within 0 and 1. If
    // visibility returns at 0.4, the alpha climbs from there and needs 0.6 seconds.
    m_globalAlpha = Host::MoveTowards(m_globalAlpha, goal, Host::Clock::FrameTime() / GlobalFadeSeconds);
}

// ---- Scene changes ----

void VelinObjectController::ResetBeforeSceneChange() {
    if (_entityPlayer) {
        _entityPlayer->ResetToInitial();
    }
    // Of the containers, only those that hold entities are reset. Effects, emotions, sprites and
    // window images stay as they are.
    _props->ResetEntities();
    _characters->Reset();
    _avatars->Reset();
    if (m_speakerFollower) {
        m_speakerFollower->ResetBeforeSceneLoad();
    }
}

// Entries of the containers are copied without a test, so users of the list must skip empty ones.
// An entity kept in a further container has to be added here too, or `DetachOwnEntitiesFrom` will
// not see it.
Host::ScratchList<Host::Ref<BaseEntity>> VelinObjectController::OwnEntities() const {
    Host::ScratchList<Host::Ref<BaseEntity>> entities;
    if (_entityPlayer) {
        entities.push_back(_entityPlayer);
    }
    if (m_speakerFollower) {
        entities.push_back(m_speakerFollower);
    }
    std::ranges::copy(_characters->LoadedEntities() | std::views::values, std::back_inserter(entities));
    std::ranges::copy(_avatars->LoadedAvatars(), std::back_inserter(entities));
    std::ranges::copy(_props->GetAllEntities(), std::back_inserter(entities));
    return entities;
}

// A scene destroys all that is attached to its objects, so the entities of this controller leave before that begins.
void VelinObjectController::DetachOwnEntitiesFrom(const Host::Scene& scene) const {
    // Collected once before the loop, so detaching an entity cannot change the list that is being
    // walked.
    const auto entities = OwnEntities();
    // True if the holder is in the unloading scene and not below one of the listed entities. A
    // prop in the hand of a character who stands in the scene gives false: the character is taken
    // out and carries the prop along, so their bond can stay.
    const auto hangsInScene = [&](const Host::Ref<Host::Transform>& holder) {
        const auto carriesHolder = [&](const auto& entity) { return entity && holder->IsBelow(*entity->Place()); };
        return holder && holder->Self()->InScene() == scene && std::ranges::none_of(entities, carriesHolder);
    };
    for (const auto& entity : entities) {
        if (!entity) {
            continue;
        }
        if (hangsInScene(entity->TargetAttachTransform()) || entity->HomeScene() == scene) {
            entity->Detach(true);
        }
        // Read only now, because `Detach` may have changed it. With a parent, the parent's place
        // decides; without one, the entity's own scene does.
        const auto parent = entity->Place()->Parent();
        if (parent ? hangsInScene(parent) : entity->Self()->InScene() == scene) {  // put there without attaching it
            entity->Place()->SetParent(nullptr);
            entity->Self()->Survive();
        }
    }
}

// ---- Finding entities ----

Host::Ref<BaseEntity> VelinObjectController::GetEntity(EntityType type, int index) const {
    switch (type) {
        case EntityType::Player:
            // The index is ignored, as there is one player.
            return _entityPlayer;
        case EntityType::Avatar:
            if (_avatars->HasAvatar()) {
                // The index does not choose among avatars here: it goes to the current avatar,
                // which returns a part or itself.
                return _avatars->CurrentAvatar()->GetPartOrSelf(index);
            }
            throw EntityTargetNotExistException(ParamEntityTarget{EntityTargetType::Avatar, index}.ToText());
        case EntityType::Character:
            return GetCharacter(index);
        case EntityType::SceneProp:
            // The answer depends on the moment: the same index can name another entity after a
            // scene change.
            return GetEntityFromActiveScene(index);
        case EntityType::GlobalProp:
            return GetGlobalProp(index);
        // Also catches the -1 that `ConvertToEntityType` returns for targets that address no
        // entity.
        default:
            throw Host::NotImplementedException(
                fmt::format("GetEntity type {} is not implemented.", Host::EnumText(type)));
    }
}

Host::Ref<EntityCharacter> VelinObjectController::GetCharacter(int index) const {
    return _characters->GetCharacter(index);
}

Host::ScratchList<Host::Ref<EntityCharacter>> VelinObjectController::GetActiveChara() const {
    return _characters->GetActiveCharacters();
}

Host::ScratchList<Host::Ref<EntityCharacter>> VelinObjectController::GetSpawnedChara() const {
    return _characters->GetSpawnedCharacters();
}

Host::Ref<BaseEntityProp> VelinObjectController::GetGlobalProp(int index) const {
    return _props->GetEntity(index);
}

Host::ScratchList<Host::Ref<BaseEntityProp>> VelinObjectController::GetSpawnedGlobalProp() const {
    return _props->GetSpawnedEntities();
}

Host::Ref<BaseEntityProp> VelinObjectController::GetBackgroundProp(int index) const {
    // Without a background every index gives an empty reference. With one, the index is passed on
    // unchecked.
    return _currentBackground ? _currentBackground->GetProp(index) : nullptr;
}

Host::Ref<BaseEntity> VelinObjectController::GetEntityFromActiveScene(int index) const {
    const auto scene = VelinManager::Scenes()->GetCurrentManagedScene();
    return scene ? scene->GetSceneEntity(index) : nullptr;
}

Host::ScratchList<Host::Ref<BaseEntity>> VelinObjectController::GetAllActiveEntities() const {
    Host::ScratchList<Host::Ref<BaseEntity>> entities;
    const auto add = [&](const auto& list) {
        for (const auto& entity : list) {
            // Compares with all entries so far, so an entity that is both a global prop and a
            // background prop keeps its first place only. The cost grows with the square of the
            // length.
            if (entity && std::ranges::count(entities, entity) == 0) {
                entities.push_back(entity);
            }
        }
    };
    add(GetActiveChara());
    add(_props->GetActiveEntities());
    // These props are added whether they sleep or not, unlike the two lists before.
    if (_currentBackground) {
        add(_currentBackground->Props());
    }
    return entities;
}

Host::Ref<Host::SceneObject> VelinObjectController::ResolveVelinGameObjectReference(
    const Host::Ref<Host::SceneObject>& object) const {
    return ParamEntityTargetHelper::ResolveVelinGameObjectReference(object);
}

Host::Ref<BaseEntity> VelinObjectController::GetVelinEntity(const Host::Ref<Host::SceneObject>& object) const {
    return ParamEntityTargetHelper::GetVelinEntity(object);
}

// Defined here because the conversion needs the full class `EntityPlayer`, which the header only
// declares.
Host::Ref<IEntityPlayer> VelinObjectController::PlayerAsContract() const {
    return _entityPlayer;
}

// ---- The background ----

void VelinObjectController::SetCurrentBackground(const Host::Ref<ObjBackground>& bg) {
    if (bg != _currentBackground) {
        // Stored before publishing, so a subscriber that calls `CurrentBackground` already gets
        // the new one.
        _currentBackground = bg;
        _subjectOnBackgroundChanged.Publish(bg);
    }
}

Host::Observable<Host::Ref<IObjBackground>> VelinObjectController::BackgroundChangesAsContract() const {
    return _subjectOnBackgroundChanged.Select([](const Host::Ref<IObjBackground>& bg) { return bg; });
}

}  // namespace Fennic::Velin
