#include "host/objects/Stage.h"

#include "host/base/Errors.h"
#include "host/objects/Destruction.h"
#include "host/objects/ObjectTypes.h"
#include "host/objects/SceneObject.h"
#include "host/objects/TypeRegistry.h"

namespace Host {
namespace {

Stage* running = nullptr;

void EndAll(std::vector<Transform*>& roots) {
    while (!roots.empty()) {
        DestroyNow(roots.back()->Self());
    }
}

}  // namespace

Stage::Stage() {
    templates.isLive = false;
    if (running) {
        throw InvalidOperationException("Another host is running in this process.");
    }
    running = this;
    RegisterObjectTypes(Types());
}

Stage::~Stage() {
    Clear();
    running = nullptr;
}

Stage& Stage::Running() {
    if (!running) {
        throw InvalidOperationException("No host is running.");
    }
    return *running;
}

void Stage::Clear() {
    while (!scenes.empty()) {
        EndAll(scenes.back()->roots);
        scenes.pop_back();
    }
    active = nullptr;
    EndAll(survivors.roots);
    EndAll(templates.roots);
}

}  // namespace Host
