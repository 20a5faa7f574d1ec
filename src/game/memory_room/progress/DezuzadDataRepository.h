// Loads the authored assets of the chart. It is a service of the project.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Ref.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Solvane::MemoryRoom {

class DataDezuzad;

using DataDezuzads = std::vector<Host::Ref<DataDezuzad>>;

class IDezuzadDataRepository {
public:
    virtual ~IDezuzadDataRepository() = default;

    /// Returns all assets of the chart, which stay loaded as long as something references them. Returns `nullopt`, not
    /// an empty list, if the content has no chart.
    virtual Host::Task<std::optional<DataDezuzads>> ReadAllDezuzadDataAsync() const = 0;
};

class AddressableDezuzadDataRepository final : public IDezuzadDataRepository {
public:
    explicit AddressableDezuzadDataRepository(std::string dezuzadDataLabelName)
        : m_dezuzadDataLabelName(std::move(dezuzadDataLabelName)) {}

    Host::Task<std::optional<DataDezuzads>> ReadAllDezuzadDataAsync() const override;

private:
    std::string m_dezuzadDataLabelName;
};

}  // namespace Fennic::Solvane::MemoryRoom
