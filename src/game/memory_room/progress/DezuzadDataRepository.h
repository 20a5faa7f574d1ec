// Loads the authored chart. A service of the project.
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

    /// Gives all assets of the chart, which stay loaded for as long as somebody names them. Gives none, rather than an
    /// empty list, when the content has no chart.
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
