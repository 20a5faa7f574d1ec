// The layout that all diagrams of the probe log share.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <algorithm>
#include <vector>

namespace Fennic::Solvane::UI {

class DiagramSettings final : public Host::Object {
    HOST_TYPE(DiagramSettings, Host::Object, HOST_FIELD(m_lineLengthList))

public:
    /// The radii of the rings in metres, each around its parent subject. The first is the ring around the root.
    const std::vector<float>& LineLengthList() const { return m_lineLengthList; }

    /// Rings beyond the list repeat its last radius.
    float LineLength(std::size_t ring) const {
        return m_lineLengthList.empty() ? 0 : m_lineLengthList[std::min(ring, m_lineLengthList.size() - 1)];
    }

private:
    std::vector<float> m_lineLengthList;
};

}  // namespace Fennic::Solvane::UI
