/*
 * Ties the hooks of components and the destruction of doomed objects to slots of the running frame
 * loop, and takes scenes apart in a fixed order.
 */
#include "host/objects/Stage.h"

#include "host/frame/FrameLoop.h"
#include "host/injection/Container.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"

namespace Host {
Stage::Stage() {
    templates.isLive = false;
    survivors.services = std::make_shared<Container>();
    FrameLoop& loop = FrameLoop::Running();
    m_hooked[0] = loop.Add(FrameSlot::FixedHooks, [this] { hooks.Run(Hook::FixedStep); });
    m_hooked[1] = loop.Add(FrameSlot::Started, [this] { hooks.RunStarted(); });
    m_hooked[2] = loop.Add(FrameSlot::UpdateHooks, [this] { hooks.Run(Hook::Frame); });
    m_hooked[3] = loop.Add(FrameSlot::LateHooks, [this] { hooks.Run(Hook::LateFrame); });
    m_hooked[4] = loop.Add(FrameSlot::Destruction, &RunDestruction);
}

Stage::~Stage() {
    Clear();
}

void Stage::End(SceneRecord& scene) {
    if (scene.services) {
        scene.services->Dispose();
    }
    // Reads the list anew in each round instead of iterating, since destroying a root changes it.
    // The loop relies on the root leaving the list.
    while (!scene.roots.All().empty()) {
        DestroyNow(scene.roots.All().back()->Self());
    }
    scene.services = nullptr;
}

void Stage::Clear() {
    while (!scenes.empty()) {
        // The scene is still listed while it ends and is dropped only afterwards.
        End(*scenes.back());
        scenes.pop_back();
    }
    active = nullptr;
    End(survivors);
    End(templates);
}

}  // namespace Host
