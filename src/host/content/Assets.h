// Loads the assets that the catalogues list, by address or identifier:
//
//     auto handle = Host::Assets::LoadAsync<Sprite>("Sample/Portrait");
//     m_portrait = co_await handle.Async(token);
//     ...
//     handle.Release();                               // once, when it is no longer needed
//
// An asset is loaded only once, however many ask for it. It stays until `CleanUp()` finds neither a handle nor a
// reference to it. Loading a key that no catalogue lists fails with `MissingAssetException`.
//
// This folder brings the files below content/ into the game. Begin here and with Scenes.h; TreeReader.h shows how
// scenes and templates are written.
#pragma once

#include "host/base/Errors.h"
#include "host/frame/Task.h"
#include "host/objects/AssetRef.h"
#include "host/objects/Ref.h"
#include "host/objects/Scene.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>
#include <vector>

namespace Host {

class SceneObject;
class Transform;

class MissingAssetException : public Exception {
public:
    using Exception::Exception;
};

/// A request for an asset, a copy of a template or a scene. All copies of a handle stand for one request.
class AnyAssetHandle {
public:
    class Request;

    /// Creates a handle without a request, which can only be replaced.
    AnyAssetHandle() = default;
    explicit AnyAssetHandle(std::shared_ptr<Request> request) : m_request(std::move(request)) {}

    bool IsDone() const;
    bool HasSucceeded() const { return IsDone() && !Failure(); }
    bool HasFailed() const { return IsDone() && Failure(); }
    std::exception_ptr Failure() const;

    /// Lets go of the asset, destroys the copy or unloads the scene. To be called once; the request may still be under
    /// way.
    void Release() const;

protected:
    /// Ends in the update step. If all waits for a request are cancelled, its result is released when it arrives.
    Task<> WaitAsync(CancellationToken token) const;

    /// These throw the failure of the request, if it has failed.
    const std::vector<Ref<Object>>& Objects() const;
    const Scene& LoadedScene() const;
    void ThrowFailure() const;

    std::shared_ptr<Request> m_request;
};

/// A request whose result is a `Ref`, a list of them, or a `Scene`.
template <class Result>
class AssetHandle : public AnyAssetHandle {
public:
    using AnyAssetHandle::AnyAssetHandle;

    /// Returns the result, or throws the failure of the request.
    Result Value() const;

    /// Waits for the result.
    Task<Result> Async(CancellationToken token = {}) const {
        const AssetHandle self = *this;
        co_await self.WaitAsync(std::move(token));
        co_return self.Value();
    }
};

class Assets {
public:
    /// Loads an asset. `T` is its class, one of its bases, or a component of a template.
    template <class T>
    static AssetHandle<Ref<T>> LoadAsync(const std::string& key) {
        return AssetHandle<Ref<T>>(Load(key, typeid(T)));
    }
    template <class T>
    static AssetHandle<Ref<T>> LoadAsync(const AssetRef<T>& asset) {
        return LoadAsync<T>(asset.key);
    }

    /// Loads all assets with a label, sorted by address. Fails with `MissingAssetException` if no asset has the label.
    template <class T>
    static AssetHandle<std::vector<Ref<T>>> LoadByLabelAsync(const std::string& label) {
        return AssetHandle<std::vector<Ref<T>>>(LoadLabel(label, typeid(T)));
    }

    /// Loads a template and copies it, as `Clone` does.
    static AssetHandle<Ref<SceneObject>> CloneAsync(const std::string& key, const Ref<Transform>& parent = nullptr);

    /// Loads a scene that a catalogue lists, beside those that are already loaded.
    static AssetHandle<Scene> LoadSceneAsync(const std::string& key);

    /// Releases an object that `CloneAsync` has made.
    static void Release(const Ref<SceneObject>& instance);

    /// Whether a catalogue lists such an asset, and it can be used as a `T`.
    template <class T>
    static Task<bool> KnowsAsync(std::string key) {
        co_return Knows(key, typeid(T));
    }

    /// Drops all assets to which there is neither a handle nor a reference.
    static void CleanUp();

    /// Sets the real time that loading may take in each frame for making objects out of the files that were read. At
    /// least one is made in each frame. The default is 6 ms.
    static void RequestLoadBudget(double milliseconds);

    /// Fixes that time, whatever the game requests. Without a value there is no limit, and every load ends in the next
    /// frame.
    static void SetLoadBudget(std::optional<double> milliseconds);

    /// Loads a small asset inside the call. Empty if there is none.
    template <class T>
    static Ref<T> BuiltIn(const std::string& key) {
        return LoadNow(key, typeid(T)).template As<T>();
    }

    /// Creates an asset with the defaults of its class. It is kept and dropped like those of the catalogues.
    template <class T>
    static Ref<T> Create(const std::string& name) {
        return Make(name, typeid(T)).template As<T>();
    }

    /// Sets how a `T` is loaded from files that are not JSON. `load` runs on a worker and returns a function that makes
    /// the object on the main thread.
    template <class T>
    static void RegisterLoader(std::function<std::function<std::shared_ptr<T>()>(const std::string& file)> load) {
        AddLoader(typeid(T), std::move(load));
    }

private:
    using RequestPtr = std::shared_ptr<AnyAssetHandle::Request>;
    using Loader = std::function<std::function<std::shared_ptr<Object>()>(const std::string& file)>;

    static RequestPtr Load(const std::string& key, const std::type_info& type);
    static RequestPtr LoadLabel(const std::string& label, const std::type_info& type);
    static bool Knows(const std::string& key, const std::type_info& type);
    static Ref<Object> LoadNow(const std::string& key, const std::type_info& type);
    static Ref<Object> Make(const std::string& name, const std::type_info& type);
    static void AddLoader(const std::type_info& type, Loader loader);
};

// ------------------------------------------------------------------------------------------------------------------

/// Returns the object and, if it is a scene object, its components.
std::vector<Ref<Object>> PartsOf(const Ref<Object>& object);

template <class Result>
struct AssetResult;
template <class T>
struct AssetResult<Ref<T>> {
    static Ref<T> Of(const Ref<Object>& object) {
        for (const Ref<Object>& part : PartsOf(object)) {
            if (const Ref<T> found = part.As<T>()) {
                return found;
            }
        }
        return {};
    }
    static Ref<T> Of(const std::vector<Ref<Object>>& objects) { return Of(objects.at(0)); }
};
template <class T>
struct AssetResult<std::vector<Ref<T>>> {
    static std::vector<Ref<T>> Of(const std::vector<Ref<Object>>& objects) {
        std::vector<Ref<T>> result;
        for (const Ref<Object>& object : objects) {
            result.push_back(AssetResult<Ref<T>>::Of(object));
        }
        return result;
    }
};

template <class Result>
Result AssetHandle<Result>::Value() const {
    if constexpr (std::same_as<Result, Scene>) {
        return LoadedScene();
    } else {
        return AssetResult<Result>::Of(Objects());
    }
}

}  // namespace Host
