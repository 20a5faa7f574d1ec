/*
 * Remembers the thread that initialises this file's constant and compares callers with it, so the
 * main thread has to do that.
 */
#include "host/frame/MainThread.h"

#include <cassert>
#include <thread>

namespace Host {
namespace {

const std::thread::id MainThread = std::this_thread::get_id();

}  // namespace

bool IsMainThread() {
    return std::this_thread::get_id() == MainThread;
}

#ifndef NDEBUG
void AssertMainThread() {
    assert(IsMainThread() && "This belongs to the main thread.");
}
#endif

}  // namespace Host
