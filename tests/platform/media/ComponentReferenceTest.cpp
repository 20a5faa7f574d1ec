/*
 * Checks that a typed component reference accepts a loaded template only if it carries that
 * component, and that key lookup tells a catalogued address from an unknown one.
 */
#include "platform/media/ComponentReference.h"

#include "TestWorld.h"
#include "host/picture/Camera.h"
#include "host/picture/Light.h"
#include "platform/media/AddressableRuntimeUtility.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

TEST(ComponentReference, NamesTemplatesThatCarryTheComponent) {
    const TestContent content{
        {"catalogue.json", R"([{"address": "Lamp", "file": "lamp.json", "type": "SceneObject"}])"},
        {"lamp.json", R"({"$components": [{"$type": "Light"}]})"}};
    TestWorld world(content);
    const ComponentReference<Host::Light> lamp{{"Lamp"}};
    const auto loading = lamp.LoadAssetAsync();
    // Loading is asynchronous, so a frame has to pass before Value() can be read below.
    world.Run();
    EXPECT_TRUE(ComponentReference<Host::Light>::ValidateAsset(loading.Value()));
    // The same template fails for Camera because its only component is a Light.
    EXPECT_FALSE(ComponentReference<Host::Camera>::ValidateAsset(loading.Value()));
    EXPECT_TRUE(AddressableRuntimeUtility::IsKeyValidAsync<Host::SceneObject>("Lamp").Result());
    EXPECT_FALSE(AddressableRuntimeUtility::IsKeyValidAsync<Host::SceneObject>("Lantern").Result());
}

}  // namespace
}  // namespace Fennic
