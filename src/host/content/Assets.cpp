/*
 * Turns each request for an asset, a label, a copy of a template or a scene into a shared Request,
 * which Begin fills in from a coroutine. Whatever that work throws is stored there, so callers
 * meet it through the handle and not at the call. The handles, the coroutine and, for copies, the
 * list of instances share the request. Its result is let go when the request has failed, was
 * released or has lost all its waits, but not before the work has ended. The other functions go
 * straight to the running AssetStore.
 */
#include "host/content/Assets.h"

#include "host/content/AssetStore.h"
#include "host/content/SceneLoader.h"
#include "host/frame/Waits.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"

#include <fmt/format.h>

#include <algorithm>

namespace Host {

/// What a handle stands for. It lets go once: when it is released and nothing is under way any more.
class AnyAssetHandle::Request {
public:
    std::vector<AssetEntry*> entries;  // they stay for as long as the handle is held
    std::vector<Ref<Object>> objects;
    Ref<SceneObject> instance;
    Scene scene;
    std::exception_ptr failure;
    bool isDone = false;
    bool isReleased = false;
    bool isGivenUp = false;  // by all who have waited for it
    bool hasLetGo = false;

    bool IsWanted() const { return !isReleased && !isGivenUp; }

    void Hold(AssetEntry& entry) {
        entries.push_back(&entry);
        ++entry.handles;
    }

    // Must come after the failure or the results are set, since it decides whether they are
    // dropped. A release or cancellation that came during the work takes effect here.
    void Finish() {
        isDone = true;
        if (failure || !IsWanted()) {
            LetGo();
        }
    }

    void Release() {
        if (isReleased) {
            throw InvalidOperationException("The asset has already been released.");
        }
        isReleased = true;
        if (isDone) {
            LetGo();
        }
    }

    void BeginWait() {
        ++m_waits;
        isGivenUp = false;
    }

    /// A wait was cancelled. Others may go on, or have got what they waited for.
    void GiveUp() {
        // With two waits, the first cancellation leaves 1 and the result stays; the second leaves
        // 0 and gives it up. Waits that ended normally are never subtracted, so a result that
        // somebody has got is kept.
        isGivenUp = --m_waits == 0;
        if (isDone && isGivenUp) {
            LetGo();
        }
    }

private:
    // What is still under way follows when it is done.
    void LetGo() {
        hasLetGo = true;
        // The exchange empties the list, so a second call cannot lower the same counts again.
        for (AssetEntry* const entry : std::exchange(entries, {})) {
            --entry->handles;
        }
        objects.clear();
        Destroy(instance);
        if (scene.IsValid()) {
            Scenes::UnloadAsync(scene).Forget();
        }
    }

    int m_waits = 0;  // all but those that were cancelled
};

namespace {

using Request = AnyAssetHandle::Request;
using RequestPtr = std::shared_ptr<Request>;

/// The instances that are there or under way: they can be released by themselves, whoever holds their handles.
std::vector<RequestPtr> instances;

/// Runs what a handle stands for. Its failure belongs to the handle.
template <class Work>
RequestPtr Begin(Work work) {
    const auto request = std::make_shared<Request>();
    // The closure shares the request, so the work can go on writing to it after the last handle is
    // gone.
    Start([request, work = std::move(work)]() mutable -> Task<> {
        try {
            co_await work(*request);
        } catch (...) {
            request->failure = std::current_exception();
        }
        request->Finish();
    }).Forget();
    return request;
}

/// What was asked for: the object itself, or its first component of that class. Empty when a template has none, which
/// nobody can tell before it is loaded.
Ref<Object> PartOf(const Ref<Object>& object, const std::type_info& wanted) {
    const Type* const type = FindType(wanted);
    if (!type || !type->DerivesFrom<Component>()) {
        return object;
    }
    const std::vector<Ref<Object>> parts = PartsOf(object);
    const auto found =
        std::ranges::find_if(parts, [&](const Ref<Object>& part) { return TypeOf(*part).DerivesFrom(wanted); });
    return found == parts.end() ? nullptr : *found;
}

Task<> LoadAllAsync(Request& request, std::vector<AssetEntry*> entries, const std::type_info& type) {
    // Every entry is held before the first wait, so that a clean-up during loading finds a handle
    // on each. If a load throws, Finish takes the counts back.
    std::ranges::for_each(entries, [&](AssetEntry* entry) { request.Hold(*entry); });
    AssetStore& store = AssetStore::Running();
    std::vector<Task<>> loads;
    std::ranges::transform(entries, std::back_inserter(loads), [&](auto* entry) { return store.LoadAsync(*entry); });
    for (const Task<>& load : loads) {
        co_await load;
    }
    for (const AssetEntry* const entry : entries) {
        // Entries without the wanted component are passed over. Load treats an empty result as an
        // error; LoadLabel does not, so its list can be shorter than the label's.
        if (const Ref<Object> part = PartOf(entry->object.get(), type)) {
            request.objects.push_back(part);
        }
    }
}

}  // namespace

// ---- Handles ----

bool AnyAssetHandle::IsDone() const {
    return m_request && m_request->isDone;
}

std::exception_ptr AnyAssetHandle::Failure() const {
    return m_request ? m_request->failure : nullptr;
}

void AnyAssetHandle::Release() const {
    if (!m_request) {
        throw InvalidOperationException("This handle has never held anything.");
    }
    m_request->Release();
}

Task<> AnyAssetHandle::WaitAsync(CancellationToken token) const {
    // The copy keeps the request alive while this coroutine waits, even if the handle is replaced
    // or destroyed.
    const RequestPtr request = m_request;
    if (!request) {
        co_return;
    }
    // Counted even if the result is already there: otherwise the cancellation of another wait
    // could bring the count to 0 and drop what this caller has received.
    request->BeginWait();
    if (request->isDone) {
        co_return;
    }
    try {
        co_await WaitUntil([&] { return request->isDone; }, std::move(token));
    } catch (const CancelledException&) {
        request->GiveUp();
        throw;
    }
}

const std::vector<Ref<Object>>& AnyAssetHandle::Objects() const {
    // This throws for a handle without a request too, so m_request is not null below.
    ThrowFailure();
    if (m_request->hasLetGo) {
        throw InvalidOperationException("The asset has been released.");
    }
    return m_request->objects;
}

const Scene& AnyAssetHandle::LoadedScene() const {
    ThrowFailure();
    return m_request->scene;
}

void AnyAssetHandle::ThrowFailure() const {
    if (!IsDone()) {
        throw InvalidOperationException("The asset is not loaded yet.");
    }
    if (m_request->failure) {
        std::rethrow_exception(m_request->failure);
    }
}

std::vector<Ref<Object>> PartsOf(const Ref<Object>& object) {
    std::vector<Ref<Object>> parts{object};
    if (const Ref<SceneObject> whole = object.As<SceneObject>()) {
        std::ranges::copy(whole->GetAll<Component>(), std::back_inserter(parts));
    }
    return parts;
}

// ---- What can be asked for ----

RequestPtr Assets::Load(const std::string& key, const std::type_info& type) {
    // The type is captured by reference, which works because type_info objects last as long as the
    // program. The key is looked up inside the work, so a missing one fails the request and not
    // this call.
    return Begin([key, &type](Request& request) -> Task<> {
        co_await LoadAllAsync(request, {&AssetStore::Running().Require(key, type)}, type);
        if (request.objects.empty()) {
            throw ArgumentException(fmt::format("The asset {} has no {}.", key, TypeOf(type).Name()), "key");
        }
    });
}

RequestPtr Assets::LoadLabel(const std::string& label, const std::type_info& type) {
    return Begin([label, &type](Request& request) {
        bool isKnown = false;
        const auto entries = AssetStore::Running().FindLabel(label, type, &isKnown);
        if (!isKnown) {
            throw MissingAssetException(fmt::format("No asset has the label {}.", label));
        }
        return LoadAllAsync(request, entries, type);
    });
}

AssetHandle<Ref<SceneObject>> Assets::CloneAsync(const std::string& key, const Ref<Transform>& parent) {
    const auto request = Begin([key, parent](Request& self) -> Task<> {
        AssetEntry& entry = AssetStore::Running().Require(key, typeid(SceneObject));
        co_await AssetStore::Running().LoadAsync(entry);
        // Nothing is cloned for a request that was released or given up during the load.
        if (self.IsWanted()) {
            self.instance = Clone(Ref<Object>(entry.object.get()).As<SceneObject>(), parent);
            self.objects = {self.instance};
        }
    });
    // A request that is still loading has no instance either, so isDone must be checked as well
    // before one is dropped from the list.
    std::erase_if(instances, [](const RequestPtr& each) { return each->isDone && !each->instance; });
    instances.push_back(request);
    return AssetHandle<Ref<SceneObject>>(request);
}

void Assets::Release(const Ref<SceneObject>& instance) {
    const auto found = std::ranges::find(instances, instance, &Request::instance);
    // A request that is still loading has an empty instance, which a null argument would match;
    // hence the first test.
    if (!instance || found == instances.end()) {
        throw ArgumentException("This is no instance that the assets have made.", "instance");
    }
    // The copy keeps the request alive to the end of the call, even if destroying the instance
    // changes the list.
    RequestPtr(*found)->Release();
}

AssetHandle<Scene> Assets::LoadSceneAsync(const std::string& key) {
    return AssetHandle<Scene>(Begin([key](Request& request) -> Task<> {
        const AssetEntry& entry = AssetStore::Running().Require(key, typeid(Scene));
        // The load goes on after a release. Finish then unloads the scene as soon as it has
        // arrived.
        request.scene = co_await SceneLoader::Running().LoadAsync(entry.Name(), entry.file, Scenes::Mode::Add);
    }));
}

bool Assets::Knows(const std::string& key, const std::type_info& type) {
    return AssetStore::Running().Find(key, type) != nullptr;
}

Ref<Object> Assets::LoadNow(const std::string& key, const std::type_info& type) {
    AssetStore& store = AssetStore::Running();
    AssetEntry* const entry = store.Find(key, type);
    // An unknown key gives an empty reference here, not an exception.
    return entry ? PartOf(store.LoadNow(*entry), type) : Ref<Object>();
}

Ref<Object> Assets::Make(const std::string& name, const std::type_info& type) {
    const auto object = TypeOf(type).CreateObject();
    object->SetObjectName(name);
    AssetStore::Running().Keep(object);
    return object.get();
}

void Assets::CleanUp() {
    AssetStore::Running().CleanUp();
}

void Assets::RequestLoadBudget(double milliseconds) {
    AssetStore::Running().Queue().RequestBudget(milliseconds);
}

void Assets::SetLoadBudget(std::optional<double> milliseconds) {
    AssetStore::Running().Queue().SetBudget(milliseconds);
}

void Assets::AddLoader(const std::type_info& type, Loader loader) {
    AssetStore::Running().AddLoader(TypeOf(type), std::move(loader));
}

}  // namespace Host
