/*
 * Lends out poses from a free list per thread, so no lock is needed; a reused pose still has its
 * earlier contents.
 */
#include "host/animation/ScratchPose.h"

#include <vector>

namespace Host {
namespace {

thread_local std::vector<std::unique_ptr<PuppetPose>> t_free;

}  // namespace

ScratchPose::ScratchPose() {
    if (t_free.empty()) {
        m_pose = std::make_unique<PuppetPose>();
    } else {
        m_pose = std::move(t_free.back());
        t_free.pop_back();
    }
}

ScratchPose::~ScratchPose() {
    t_free.push_back(std::move(m_pose));
}

}  // namespace Host
