/*
 * Tells the container which class stands behind each interface of the boot, and passes on the
 * assets and names set in the installers' fields. The sound manager takes the longest path: a
 * container factory makes it from its template, an adapter hides that factory behind `IFactory`,
 * and the sound step receives the adapter. The permanent scene has its own installer, which offers
 * objects that already exist there.
 */
#include "game/boot/BootInstallers.h"

#include "engine/core/hub/VelinManager.h"
#include "foundation/core/CommonSetting.h"
#include "game/boot/BootInitializers.h"
#include "game/boot/BootRequest.h"
#include "game/boot/PermanentLoader.h"
#include "game/boot/TitleSceneLoader.h"
#include "game/investigation/choice/GraphInteractionController.h"
#include "game/memory_room/travel/PocketWatch.h"
#include "host/objects/Destruction.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane {
namespace {

using Module::Factory::IFactory;

/// Offers one of the container's factories to those who know nothing of the container.
template <class T>
class InternalFactory final : public IFactory<T> {
public:
    explicit InternalFactory(Host::Ref<Host::Factory<T>> factory) : m_factory(std::move(factory)) {}
    Host::Ref<T> Create() override { return m_factory->Create(); }

private:
    Host::Ref<Host::Factory<T>> m_factory;
};

/// Gives the engine the game's choice controller, which lives for as long as the permanent scene does.
class InteractionControllerFactory final : public Host::Object,
                                           public IFactory<Velin::BaseInteractionSelectionController> {
public:
    Host::Ref<Velin::BaseInteractionSelectionController> Create() override {
        const auto controller = std::make_shared<UI::Selection::GraphInteractionController>();
        // The callback shares ownership, so the controller is still there when the factory is
        // destroyed. Each call of `Create` makes another controller with its own callback.
        WhenDestroyed([controller] { Host::DestroyNow(controller.get()); });
        return controller;
    }
};

}  // namespace

void BootInitialization::Infrastructure::BootInitializationInstaller::InstallBindings() {
    using Manager = FNSound::SoundManagerSolvane;
    using SoundStep = Sound::MiddlewareSoundCoreInitializer;

    // One shared object: what `BeginBoot` writes into it is what the sound step reads later. Until
    // then it holds the defaults, silent and without a short way.
    Bind<BootRequest>().ToInstance(std::make_shared<BootRequest>());
    Bind<IMessagePackInitializer>().To<MessagePack::MainMessagePackInitializer>();

    // Only the adapter may receive the container's factory; everyone else has to ask for
    // `IFactory<Manager>`.
    Bind<Host::Factory<Manager>>().FromTemplate(m_soundManagerPrefab).OnlyInto<InternalFactory<Manager>>();
    Bind<IFactory<Manager>>().To<InternalFactory<Manager>>();
    // The templates are given here, and the container supplies the other constructor arguments.
    // All three have the same type, so a wrong order would compile; it must match the fields of
    // `Templates`.
    Bind<ISoundCoreInitializer>().To<SoundStep>(
        SoundStep::Templates{m_errorHandlerPrefab, m_initializerPrefab, m_runtimePrefab});

    // Its constructor also needs an `ILocalizationInitializer`, so this binding depends on
    // `LocalizationInstaller` as well.
    Bind<IBootInitializer>().To<Main::MainBootInitializer>();
}

void PermanentLoaderInstaller::InstallBindings() {
    Bind<ICommonSetting>().ToInstance(m_commonSetting);
    Bind<IPermanentLoader>().To<PermanentLoader>();
}

void TitleSceneLoad::Infrastructure::TitleSceneLoadInstaller::InstallBindings() {
    // The scene name goes to the loader's constructor as an argument, so no bare string is bound
    // in the container.
    Bind<ITitleSceneLoader>().To<Impl::SolvaneTitleSceneLoader>(m_titleSceneName);
}

void Permanent::Infrastructure::PermanentSceneInstaller::InstallBindings() {
    Bind<Host::EntryPoint>().To<PermanentInitialization::PermanentInitializer>();
    Bind<IFactory<Velin::BaseInteractionSelectionController>>().To<InteractionControllerFactory>();
    Bind<Platform::VRPlatformManager>().ToInstance(m_vRPlatformManager);
    Bind<Velin::VelinManager>().ToInstance(m_velinManager);
    Bind<DebugMenu::SolvaneDebugMenuFactory>().FromTemplate(m_velinDebugMenu);
}

}  // namespace Fennic::Solvane
