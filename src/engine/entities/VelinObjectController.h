// Owns the entities and assets that belong to no scene, and finds every entity by its kind and index:
//
//     const auto moon = VelinManager::Objects()->GetEntity(EntityType::SceneProp, 0);
//     VelinManager::Objects()->SetIsGlobalVisible(false);         // all entities fade out
//
// Commands use `ParamEntityTargetHelper` instead. Returned lists are copies that do not change later.
#pragma once

#include "engine/core/contracts/IEntityReferences.h"
#include "engine/core/contracts/IVelinObjectController.h"
#include "engine/core/hub/BaseVelinController.h"
#include "engine/entities/EntityType.h"
#include "engine/entities/WorldScaler.h"
#include "host/base/Scratch.h"

#include <memory>

namespace Host {
class Scene;
}

namespace Fennic::Velin {

class AvatarController;
class BaseEntity;
class BaseEntityProp;
class CharacterAnimationContainer;
class CharacterController;
class EmotionContainer;
class EntityCharacter;
class EntityContainerSequenceProp;
class EntityPlayer;
class EntitySpeakerFollower;
class FocusUpTextureContainer;
template <class T>
class NonEntityContainerAddressableAssets;
class ObjBackground;
class SpriteContainer;

class VelinObjectController final : public BaseVelinInGameController,
                                    public IVelinObjectController,
                                    public IEntityReferences {
public:
    using EffectContainer = NonEntityContainerAddressableAssets<Host::SceneObject>;

    VelinObjectController();

    // ---- Finding entities. An entity that is not loaded is returned as an empty reference ----

    /// The player, who is created when the engine starts. Empty if `VelinManager` has no template for him.
    const Host::Ref<EntityPlayer>& Player() const { return _entityPlayer; }

    /// The entity that marks who is speaking. Created like the player.
    const Host::Ref<EntitySpeakerFollower>& SpeakerFollower() const { return m_speakerFollower; }

    /// Returns an entity by its kind and index. Throws `EntityTargetNotExistException` for `Avatar` while there is no
    /// current avatar, and `NotImplementedException` for the kinds that have no index.
    Host::Ref<BaseEntity> GetEntity(EntityType type, int index) const;

    /// Returns the character with this index in the character table.
    Host::Ref<EntityCharacter> GetCharacter(int index) const;
    /// Returns the loaded characters that do not sleep.
    Host::ScratchList<Host::Ref<EntityCharacter>> GetActiveChara() const;
    Host::ScratchList<Host::Ref<EntityCharacter>> GetSpawnedChara() const;

    /// Returns the prop at this place in the current sequence's list of global props.
    Host::Ref<BaseEntityProp> GetGlobalProp(int index) const;
    Host::ScratchList<Host::Ref<BaseEntityProp>> GetSpawnedGlobalProp() const;

    /// Returns the prop at this place among the props of the current background.
    Host::Ref<BaseEntityProp> GetBackgroundProp(int index) const;

    /// Returns the entity at this place in the current scene's descriptor or, if there is none, among the props of the
    /// current background.
    Host::Ref<BaseEntity> GetEntityFromActiveScene(int index) const;

    /// Returns the characters and global props that do not sleep, and the props of the current background, without
    /// duplicates.
    Host::ScratchList<Host::Ref<BaseEntity>> GetAllActiveEntities() const;

    Host::Ref<Host::SceneObject> ResolveVelinGameObjectReference(
        const Host::Ref<Host::SceneObject>& object) const override;
    Host::Ref<BaseEntity> GetVelinEntity(const Host::Ref<Host::SceneObject>& object) const override;

    // ---- Containers. Once the engine has closed, nothing is loaded in them ----

    const std::shared_ptr<CharacterController>& Characters() const { return _characters; }
    const std::shared_ptr<AvatarController>& Avatars() const { return _avatars; }
    const std::shared_ptr<CharacterAnimationContainer>& CharacterAnimations() const { return _characterAnimations; }

    /// One inactive instance of each effect that was ever preloaded.
    const std::shared_ptr<EffectContainer>& Effects() const { return m_effects; }

    const std::shared_ptr<EmotionContainer>& Emotions() const { return _emotions; }
    const std::shared_ptr<SpriteContainer>& Sprites() const { return _spriteContriner; }

    /// The window images. Unlike the other containers, this one keeps its contents when the engine closes.
    const std::shared_ptr<FocusUpTextureContainer>& FocusUpTextures() const { return _windowTextures; }

    /// Sets how large the player is in the world.
    WorldScaler& Scaler() { return m_scaler; }

    // ---- The background ----

    /// The background of the current scene. May be empty.
    const Host::Ref<ObjBackground>& CurrentBackground() const { return _currentBackground; }

    /// Makes `bg` the current background, and publishes it if that is a change.
    void SetCurrentBackground(const Host::Ref<ObjBackground>& bg);
    Host::Observable<Host::Ref<ObjBackground>> OnBackgroundChangedAsObservable() const {
        return _subjectOnBackgroundChanged;
    }

    // ---- The global fade ----

    /// Whether entities are visible at all. A change fades all of them over one second, and does not touch their own
    /// alphas.
    bool IsGlobalVisible() const { return m_isGlobalVisible; }
    void SetIsGlobalVisible(bool isGlobalVisible) { m_isGlobalVisible = isGlobalVisible; }

    /// The factor that every entity's alpha is multiplied by, from 0 to 1.
    float GlobalAlpha() const { return m_globalAlpha; }

    void OnVelinStart() override;
    void OnVelinClose() override;

protected:
    Host::Ref<IEntityPlayer> PlayerAsContract() const override;
    Host::Observable<Host::Ref<IObjBackground>> BackgroundChangesAsContract() const override;

private:
    void CreatePlayer();
    void CreateSpeakerFollower();
    void InitializeEmotions();
    void FollowPreloads();
    void LoadWhileBusy(Host::Task<> load);
    void UpdateGlobalAlpha();
    void ResetBeforeSceneChange();
    void DetachOwnEntitiesFrom(const Host::Scene& scene) const;
    Host::ScratchList<Host::Ref<BaseEntity>> OwnEntities() const;

    Host::Ref<EntityPlayer> _entityPlayer;
    Host::Ref<EntitySpeakerFollower> m_speakerFollower;
    Host::Ref<ObjBackground> _currentBackground;
    std::shared_ptr<EntityContainerSequenceProp> _props;
    std::shared_ptr<CharacterController> _characters;
    std::shared_ptr<AvatarController> _avatars;
    std::shared_ptr<CharacterAnimationContainer> _characterAnimations;
    std::shared_ptr<EffectContainer> m_effects;
    std::shared_ptr<EmotionContainer> _emotions;
    std::shared_ptr<SpriteContainer> _spriteContriner;
    std::shared_ptr<FocusUpTextureContainer> _windowTextures;
    WorldScaler m_scaler;
    bool m_isGlobalVisible = true;
    float m_globalAlpha = 1;
    Host::Subject<Host::Ref<ObjBackground>> _subjectOnBackgroundChanged;
};

}  // namespace Fennic::Velin
