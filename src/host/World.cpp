/*
 * Builds the host in a fixed order and takes it down again. The application facts and all types
 * come first, then the modules, then the loaders, and the project starts last, when everything
 * else is in place. The end is made by hand for objects, assets and loop, while all modules still
 * exist; the modules themselves go afterwards, as the members of one struct.
 */
#include "host/World.h"

#include "host/animation/AnimationStep.h"
#include "host/animation/AnimationTypes.h"
#include "host/animation/ConstraintStep.h"
#include "host/content/AssetStore.h"
#include "host/content/SceneLoader.h"
#include "host/frame/FrameLoop.h"
#include "host/headset/HeadsetTypes.h"
#include "host/injection/Installer.h"
#include "host/input/InputDevices.h"
#include "host/input/InputTypes.h"
#include "host/interaction/InteractionTypes.h"
#include "host/navigation/NavigationTypes.h"
#include "host/navigation/NavigationWorld.h"
#include "host/objects/ObjectTypes.h"
#include "host/objects/Stage.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/PanelTypes.h"
#include "host/physics/PhysicsTypes.h"
#include "host/physics/PhysicsWorld.h"
#include "host/picture/PictureModule.h"
#include "host/picture/PictureTypes.h"
#include "host/pointer/PointerTypes.h"
#include "host/services/Localisation.h"
#include "host/services/ServiceTypes.h"
#include "host/sound/SoundSystem.h"
#include "host/sound/SoundTypes.h"
#include "host/tweens/TweenList.h"

namespace Host {
namespace {

/// Module by module.
void RegisterHostTypes(TypeRegistry& types) {
    RegisterObjectTypes(types);
    RegisterAnimationTypes(types);
    RegisterInjectionTypes(types);
    RegisterHeadsetTypes(types);
    RegisterInputTypes(types);
    RegisterInteractionTypes(types);
    RegisterNavigationTypes(types);
    RegisterPanelTypes(types);
    RegisterPhysicsTypes(types);
    RegisterPictureTypes(types);
    RegisterPointerTypes(types);
    RegisterServiceTypes(types);
    RegisterSoundTypes(types);
}

}  // namespace

/// The host's modules in the order in which they are built. They end in the opposite order, after all objects.
struct World::Modules {
    explicit Modules(const WorldOptions& options) : picture(OpenDevice(options.picture)) {}

    // Must stay first: `AnimationStep` hooks into the running loop in its constructor, and its
    // subscription must end before the loop does.
    FrameLoop loop;
    TweenList tweens;
    AnimationStep animation;
    ConstraintStep constraints;
    InputDevices inputDevices;
    Localisation localisation;
    SoundSystem sound;
    Stage stage;
    AssetStore assets;
    ProjectFile project = ProjectFile::Read();
    // Holds on to the three members above, so it has to be declared after them.
    SceneLoader scenes{stage, assets, project};
    PhysicsWorld physics;
    NavigationWorld navigation;
    PictureModule picture;
};

World::World(WorldOptions options) {
    Application::Start(std::move(options.application));
    RegisterHostTypes(Types());
    // The types of the modules above come after the host's own, but before any module is built.
    for (const auto registerTypes : options.types) {
        registerTypes(Types());
    }
    // Only `application` has been moved from, so the picture options are still whole.
    m_modules = std::make_unique<Modules>(options);
    RegisterInputLoaders();
    RegisterSoundLoaders();
    m_modules->project.Start();
}

World::~World() {
    Application::Quit();  // also when nobody did: nothing new is made while everything ends
    // Objects go before the assets they may use, and both before the loop ends. Only after this
    // body does `m_modules` destroy its members, from `picture` back to `loop`.
    m_modules->stage.Clear();
    m_modules->assets.Clear();
    m_modules->loop.End();
}

void World::Run(double seconds) {
    m_modules->loop.Run(seconds);
}

}  // namespace Host
