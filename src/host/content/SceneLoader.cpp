/*
 * Turns a scene file into a live scene, and ends scenes again. LoadAsync reads the file, fetches
 * installers and templates, then builds the objects and lets workers prepare them, all on a record
 * that the stage does not list yet. From there to the end of BringToLife nothing waits, so the
 * change of scenes falls into one frame. The asset store's LoadQueue sets the pace of the long
 * steps, and UnloadAsync waits for its turn there too.
 */
#include "host/content/SceneLoader.h"

#include "host/base/Guarded.h"
#include "host/base/Log.h"
#include "host/content/AssetStore.h"
#include "host/content/JsonFile.h"
#include "host/content/PreparedAhead.h"
#include "host/content/TreeReader.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/frame/Worker.h"
#include "host/injection/Installer.h"
#include "host/objects/Assembly.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"
#include "host/services/Application.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>

namespace Host {
bool SceneLoader::IsListed(const std::string& name) const {
    return std::ranges::count(m_project.scenes, name) > 0;
}

std::string SceneLoader::FileOf(const std::string& name) const {
    if (!IsListed(name)) {
        throw MissingSceneException(
            "name", fmt::format("There is no scene \"{}\" among the \"scenes\" of project.json.", name));
    }
    return fmt::format("{}/scenes/{}.json", Application::ContentFolder(), name);
}

Task<Scene> SceneLoader::LoadAsync(std::string name, std::string file, Scenes::Mode mode) {
    // The reader keeps pointers into this tree, so the tree must outlive it. Both stay in the
    // coroutine until it ends.
    const auto json = co_await m_assets.Queue().ReadAsync([&] { return ReadJson(file); });
    const auto record = std::make_shared<SceneRecord>();
    record->name = std::move(name);
    record->isLive = false;

    TreeReader reader(m_assets, file, *record, record->ids);
    const auto services = reader.ReadServices(json);
    const Installers installers = co_await LoadInstallersAsync(services.installers);
    const auto& objects = MemberOf(json, "$objects");
    // Looks up all templates first, so that they can be loaded before BuildAsync copies them.
    reader.FindTemplates(objects, {nullptr, "$objects"});
    co_await reader.LoadMissingAsync(nullptr);
    // Stands before the first object is made and so covers each later way out. Once BringToLife
    // has set isLive, it does nothing.
    const Finally undo([&] {
        if (!record->isLive) {  // it has failed halfway, or the program ends
            Stage::End(*record);
        }
    });
    if (mode == Scenes::Mode::Replace) {
        reader.IgnoreOtherScenes();
    }
    co_await BuildAsync(reader, objects);
    co_await PrepareAsync(*record);
    if (mode == Scenes::Mode::Replace) {
        // The old scenes go only now, so a load that fails while building leaves them in place.
        // The new record joins the list in BringToLife; were it there already, this loop would
        // unload it too.
        while (!m_stage.scenes.empty()) {
            Unload(m_stage.scenes.back());
        }
        m_stage.active = record;
        Clock::RestartLevel();
    }
    BringToLife(record, services.from, installers);
    co_await NextPass();  // the started hooks come before
    co_return Scene(record);
}

/// Builds the objects with all their fields, some in each frame. Meanwhile the other scenes go on as ever.
Task<> SceneLoader::BuildAsync(TreeReader& reader, const nlohmann::json& objects) {
    const JsonPath path{nullptr, "$objects"};
    int index = 0;
    for (const JsonTree& json : objects) {
        // Builds a root with everything below it in one go. The load can pause only between roots.
        reader.BuildEntry(json, nullptr, {&path, {}, index++});
        co_await m_assets.Queue().GoOnAsync();
    }
    // Fields are read when all objects exist, as they may name an id further down in the file.
    // After a true result, all components are read once more.
    do {
        for (const TreeReader::Listed& component : reader.Components()) {
            reader.ReadFieldsOf(component);
            co_await m_assets.Queue().GoOnAsync();
        }
    } while (co_await reader.LoadMissingAsync(nullptr));
}

/// Has a worker do what would otherwise hold up the scene's first frames.
Task<> SceneLoader::PrepareAsync(const SceneRecord& record) {
    if (!m_assets.Queue().IsSpread()) {
        co_return;
    }
    // Asks all components before the first wait, so that the tree cannot change between two of
    // them.
    std::vector<std::move_only_function<void()>> works;
    for (const Transform* const root : record.roots) {
        for (const auto& each : root->Self()->GetAllBelow<PreparedAhead>(Inactive::Include)) {
            if (auto work = each->PrepareAhead()) {
                works.push_back(std::move(work));
            }
        }
    }
    for (auto& work : works) {
        co_await OnWorker(std::move(work));
    }
    if (!works.empty()) {
        // Lets the change of scenes begin in a turn of the queue, not wherever the wait for the
        // last worker happens to end.
        co_await m_assets.Queue().GoOnAsync();
    }
}

Task<SceneLoader::Installers> SceneLoader::LoadInstallersAsync(std::vector<std::string> keys) {
    Installers installers;
    for (const std::string& key : keys) {
        AssetEntry& entry = m_assets.Require(key, typeid(InstallerAsset));
        co_await m_assets.LoadAsync(entry);
        installers.push_back(Ref<Object>(entry.object.get()).As<Installer>());
    }
    co_return installers;
}

void SceneLoader::BringToLife(const std::shared_ptr<SceneRecord>& record, const std::string& servicesOf,
                              const Installers& installers) {
    m_stage.scenes.push_back(record);
    record->isLive = true;
    SetUpServices(record, servicesOf, installers);

    std::vector<SceneObject*> roots;
    // A list of its own: hooks that add or move roots do not change what is being brought to life.
    std::ranges::transform(record->roots, std::back_inserter(roots), &Transform::Self);
    Assembly::BringToLife(roots);
    record->services->Initialize();
}

void SceneLoader::SetUpServices(const std::shared_ptr<SceneRecord>& record, const std::string& servicesOf,
                                const Installers& installers) {
    Container* parent = m_stage.survivors.services.get();
    if (!servicesOf.empty()) {
        const Scene other = Scenes::Find(servicesOf);
        if (!other.IsValid()) {
            Log::Error(fmt::format("{} uses the services of {}, which is not loaded.", record->name, servicesOf));
        }
        parent = other.Services();
    }
    record->services = std::make_shared<Container>(parent, record);
    record->services->Install(installers);
}

Task<> SceneLoader::UnloadAsync(Scene scene) {
    if (!scene.IsValid()) {
        throw InvalidOperationException(fmt::format("The scene {} is not loaded.", scene.Name()));
    }
    co_await m_assets.Queue().TurnAsync();
    if (scene.IsValid()) {  // somebody else may have been faster
        Unload(scene.m_record);
    }
    co_await NextPass();
}

// Takes the pointer by value, because LoadAsync passes an element of the very list that is erased
// from here. A reference would dangle before the last comparison.
void SceneLoader::Unload(std::shared_ptr<SceneRecord> record) {
    Guarded([&] { m_onUnloading.Publish(Scene(record)); });
    Stage::End(*record);
    std::erase(m_stage.scenes, record);
    if (m_stage.active == record) {
        // The list no longer has the unloaded scene: with A, B and C loaded and C active, B
        // follows.
        m_stage.active = m_stage.scenes.empty() ? nullptr : m_stage.scenes.back();
    }
}

}  // namespace Host
