// Objects, tasks, streams and the frame belong to the main thread. Debug builds check it with `AssertMainThread`.
#pragma once

namespace Host {

bool IsMainThread();

#ifdef NDEBUG
inline void AssertMainThread() {}
#else
void AssertMainThread();
#endif

}  // namespace Host
