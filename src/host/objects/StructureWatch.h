// Tells whether the hierarchy below an object has changed: something was added, removed or moved, or switched on or off
// with its object. For lists of what is there, which need not be made anew in every frame:
//
//     if (m_watch.TakeChanged()) {
//         m_lamps = Self()->GetAllBelow<Lamp>();
//     }
#pragma once

namespace Host {

class Transform;

class StructureWatch {
public:
    explicit StructureWatch(const Transform& top);
    StructureWatch(const StructureWatch&) = delete;
    StructureWatch& operator=(const StructureWatch&) = delete;
    ~StructureWatch();

    /// Whether anything has changed since the last call. The first call returns true.
    bool TakeChanged();

    /// For the hierarchy: something at or below `place` changes.
    static void Note(const Transform& place);

private:
    const Transform& m_top;
    bool m_hasChanged = true;
};

}  // namespace Host
