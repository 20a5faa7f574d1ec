// An exhibit of the memory room: a thing from the story that the player can take from its pedestal. This component is
// on the root of a template. Assets of the type `DataMemoryStorage`, with the label "DataMemoryStorage", list the
// templates:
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

/// The episodes of the story: days 1 to 3, days 4 to 6, and day 7. The room shows the exhibits of one episode at a
/// time.
HOST_ENUM(EpisodeType, Invalid, One, Two, Three)
HOST_ENUM(MemoryStorageType, Normal, Important)

class MemoryStorageObject : public Host::Component {
    HOST_TYPE(MemoryStorageObject, Host::Component, HOST_FIELD(m_memoryStorageId), HOST_FIELD(m_pedestalId),
              HOST_FIELD(m_episodeType), HOST_FIELD(m_interactableObject))

public:
    using Interactable = Fennic::InteractableObject::InteractableObject;

    /// The global switch that releases the exhibit; -1 for never.
    int Id() const { return m_memoryStorageId; }
    /// The id of its pedestal, among the pedestals of the exhibit's own kind.
    int PedestalId() const { return m_pedestalId; }
    virtual MemoryStorageType Kind() const = 0;
    EpisodeType GetEpisodeType() const { return m_episodeType; }
    const Host::Ref<Interactable>& GetInteractableObject() const { return m_interactableObject; }

    /// Makes the exhibit's current place the one where it respawns.
    void SettleDown();

    void UpdateVisibility(bool isVisible) { Self()->SetActive(isVisible); }

protected:
    void OnCreated() override;

private:
    void FollowWhenHidden() const;

    int m_memoryStorageId = -1;
    int m_pedestalId = 1;
    EpisodeType m_episodeType = EpisodeType::One;
    Host::Ref<Interactable> m_interactableObject;  // must be on a child of the exhibit's object
    Host::Pose m_interactableObjectInitialPose;    // in local space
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

    /// Creates a copy of every listed exhibit, as a root object of the active scene. Templates without the component
    /// that their list asks for are skipped. If loading fails or is cancelled, no copies are left behind.
    virtual Host::Task<Exhibits> LoadStorageObjectsAsync(Host::CancellationToken token) const = 0;
};

class MemoryStorageObjectLoader final : public IMemoryStorageObjectLoader {
public:
    static constexpr std::string_view TAG_NAME = "DataMemoryStorage";

    Host::Task<Exhibits> LoadStorageObjectsAsync(Host::CancellationToken token) const override;
};

}  // namespace Fennic::Solvane::MemoryStorage
