/*
 * Lists the existing watches by address and flags those whose top is the changed place or lies
 * above it.
 */
#include "host/objects/StructureWatch.h"

#include "host/objects/Transform.h"

namespace Host {
namespace {

std::vector<StructureWatch*> s_all;

}  // namespace

StructureWatch::StructureWatch(const Transform& top) : m_top(top) {
    s_all.push_back(this);
}

StructureWatch::~StructureWatch() {
    std::erase(s_all, this);
}

bool StructureWatch::TakeChanged() {
    return std::exchange(m_hasChanged, false);
}

void StructureWatch::Note(const Transform& place) {
    for (StructureWatch* const watch : s_all) {
        // A flag that is already set saves the walk up the parents.
        watch->m_hasChanged = watch->m_hasChanged || place.IsBelow(watch->m_top);
    }
}

}  // namespace Host
