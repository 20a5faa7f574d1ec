#include "host/frame/MainThread.h"

#ifndef NDEBUG

#include <cassert>
#include <thread>

namespace Host {
namespace {

const std::thread::id MainThread = std::this_thread::get_id();

}  // namespace

void AssertMainThread() {
    assert(std::this_thread::get_id() == MainThread && "This belongs to the main thread.");
}

}  // namespace Host

#endif
