// The assets that the catalogue lists, by address or identifier:
//
//     auto handle = Host::Assets::LoadAsync<Sprite>("Sample/Portrait");
//     m_portrait = co_await handle.Async(token);
//     ...
//     handle.Release();                               // once, when it is no longer needed
//
// An asset is one object, whoever asks for it. It stays until `CleanUp()` finds neither a handle nor a reference to it.
// A key that the catalogue does not know fails with `MissingAssetException`.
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

/// Something that was asked of the assets. Copies are one handle.
class AnyAssetHandle {
public:
    class Request;

    /// Of nothing; only to be replaced.
    AnyAssetHandle() = default;
    explicit AnyAssetHandle(std::shared_ptr<Request> request) : m_request(std::move(request)) {}

    bool IsDone() const;
    bool HasSucceeded() const { return IsDone() && !Failure(); }
    bool HasFailed() const { return IsDone() && Failure(); }
    std::exception_ptr Failure() const;

    /// Once, also while it is still under way. Lets go of an asset, destroys an instance, unloads a scene.
    void Release() const;

protected:
    /// Ends in the update step. When the wait is cancelled, what arrives afterwards is released.
    Task<> WaitAsync(CancellationToken token) const;

    /// These throw the failure, if there is one.
    const std::vector<Ref<Object>>& Objects() const;
    const Scene& LoadedScene() const;
    void ThrowFailure() const;

    std::shared_ptr<Request> m_request;
};

/// `Result` is a `Ref`, a list of them, or a `Scene`.
template <class Result>
class AssetHandle : public AnyAssetHandle {
public:
    using AnyAssetHandle::AnyAssetHandle;

    /// Throws the failure, if there is one.
    Result Value() const;

    /// Waits for it.
    Task<Result> Async(CancellationToken token = {}) const {
        const AssetHandle self = *this;
        co_await self.WaitAsync(std::move(token));
        co_return self.Value();
    }
};

class Assets {
public:
    /// `T` is the class of the asset, one of its bases, or a component of a template.
    template <class T>
    static AssetHandle<Ref<T>> LoadAsync(const std::string& key) {
        return AssetHandle<Ref<T>>(Load(key, typeid(T)));
    }
    template <class T>
    static AssetHandle<Ref<T>> LoadAsync(const AssetRef<T>& asset) {
        return LoadAsync<T>(asset.key);
    }

    /// All with the label, by address. A label that nobody carries is an unknown key.
    template <class T>
    static AssetHandle<std::vector<Ref<T>>> LoadByLabelAsync(const std::string& label) {
        return AssetHandle<std::vector<Ref<T>>>(LoadLabel(label, typeid(T)));
    }

    /// A copy of a template, as `Clone` makes it.
    static AssetHandle<Ref<SceneObject>> CloneAsync(const std::string& key, const Ref<Transform>& parent = nullptr);

    /// Adds a scene of the catalogue to those that are loaded.
    static AssetHandle<Scene> LoadSceneAsync(const std::string& key);

    /// Releases what `CloneAsync` made.
    static void Release(const Ref<SceneObject>& instance);

    /// Is there such an asset of this type?
    template <class T>
    static Task<bool> KnowsAsync(std::string key) {
        co_return Knows(key, typeid(T));
    }

    /// Drops what neither a handle nor a reference names.
    static void CleanUp();

    /// The real time that the game grants in each frame for the building of what has been read, at least one each. It
    /// is 6 ms until a game says otherwise.
    static void RequestLoadBudget(double milliseconds);

    /// Fixes that time, whatever the game requests. Without a limit, every load ends in the next frame.
    static void SetLoadBudget(std::optional<double> milliseconds);

    /// Loads a small asset within the call; empty when there is none.
    template <class T>
    static Ref<T> BuiltIn(const std::string& key) {
        return LoadNow(key, typeid(T)).template As<T>();
    }

    /// A new asset with its class's defaults, kept like all others.
    template <class T>
    static Ref<T> Create(const std::string& name) {
        return Make(name, typeid(T)).template As<T>();
    }

    /// How files become a `T` when they are no JSON of its fields. `load` runs on a worker, and returns a function that
    /// makes the object on the main thread.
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

/// The object and, if it is a scene object, its components.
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
