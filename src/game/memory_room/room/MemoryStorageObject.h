// An exhibit of the memory room: a thing from the story that the player can take from its pedestal. It is the root of a
// template, and a `DataMemoryStorage` with the label "DataMemoryStorage" lists those templates:
//
//     { "RefNormalStorages": ["MemoryRoom/Exhibits/Bowl"], "RefImportantStorages": ["MemoryRoom/Exhibits/Lamp"] }
#pragma once

#include "host/base/Pose.h"
#include "host/frame/Task.h"
#include "platform/media/ComponentReference.h"

#include <string_view>
#include <vector>

namespace Fennic::InteractableObject {
class InteractableObject;
}

namespace Fennic::Solvane::MemoryStorage {

/// Days 1 to 3, days 4 to 6, and day 7. The room shows the exhibits of one episode at a time.
HOST_ENUM(EpisodeType, Invalid, One, Two, Three)
HOST_ENUM(MemoryStorageType, Normal, Important)

class MemoryStorageObject : public Host::Component {
    HOST_TYPE(MemoryStorageObject, Host::Component, HOST_FIELD(m_memoryStorageId), HOST_FIELD(m_pedestalId),
              HOST_FIELD(m_episodeType), HOST_FIELD(m_interactableObject))

public:
    using Interactable = Fennic::InteractableObject::InteractableObject;

    /// The global switch that releases the exhibit; -1 for never.
    int Id() const { return m_memoryStorageId; }
    /// It stands on the pedestal of its own kind with this id.
    int PedestalId() const { return m_pedestalId; }
    virtual MemoryStorageType Kind() const = 0;
    EpisodeType GetEpisodeType() const { return m_episodeType; }
    const Host::Ref<Interactable>& GetInteractableObject() const { return m_interactableObject; }

    /// Makes the place where the exhibit stands now the one to which it returns from a hand.
    void SettleDown();

    void UpdateVisibility(bool isVisible) { Self()->SetActive(isVisible); }

protected:
    void OnCreated() override;

private:
    int m_memoryStorageId = -1;
    int m_pedestalId = 1;
    EpisodeType m_episodeType = EpisodeType::One;
    Host::Ref<Interactable> m_interactableObject;  // below the exhibit's own object
    Host::Pose m_interactableObjectInitialPose;    // local
};

class NormalStorageObject final : public MemoryStorageObject {
    HOST_TYPE(NormalStorageObject, MemoryStorageObject)

public:
    MemoryStorageType Kind() const override { return MemoryStorageType::Normal; }
};

class ImportantStorageObject final : public MemoryStorageObject {
    HOST_TYPE(ImportantStorageObject, MemoryStorageObject)

public:
    MemoryStorageType Kind() const override { return MemoryStorageType::Important; }
};

using ComponentRefNormalStorageObject = ComponentReference<NormalStorageObject>;
using ComponentRefImportantStorageObject = ComponentReference<ImportantStorageObject>;

class DataMemoryStorage final : public Host::Object {
    HOST_TYPE(DataMemoryStorage, Host::Object, HOST_FIELD(RefNormalStorages), HOST_FIELD(RefImportantStorages))

public:
    std::vector<ComponentRefNormalStorageObject> RefNormalStorages;
    std::vector<ComponentRefImportantStorageObject> RefImportantStorages;
};

class IMemoryStorageObjectLoader {
public:
    using Exhibits = std::vector<Host::Ref<MemoryStorageObject>>;

    virtual ~IMemoryStorageObjectLoader() = default;

    /// Makes a copy of every listed exhibit, as a root of the active scene. A template without the component of its
    /// list is skipped. A load that fails or is cancelled has made none.
    virtual Host::Task<Exhibits> LoadStorageObjectsAsync(Host::CancellationToken token) const = 0;
};

class MemoryStorageObjectLoader final : public IMemoryStorageObjectLoader {
public:
    static constexpr std::string_view TAG_NAME = "DataMemoryStorage";

    Host::Task<Exhibits> LoadStorageObjectsAsync(Host::CancellationToken token) const override;
};

}  // namespace Fennic::Solvane::MemoryStorage
