/*
 * Checks how a generator turns points tied to bones into the texels of a texture. The fixture
 * builds a small skeleton and an asset with two points, and collects what is logged. A generator
 * is made from the root, the asset and a kernel; each dispatch then writes the bones' present
 * places into the texture it handed out. Skeletons it cannot handle must leave one message and a
 * texel of zeros, with later calls doing no harm.
 */
#include "TestWorld.h"
#include "engine/rendering/PointCacheAsset.h"
#include "engine/rendering/PointCacheGenerator.h"
#include "host/base/LogMessage.h"
#include "host/objects/Destruction.h"
#include "host/picture/materials/Texture.h"
#include "host/picture/particles/Kernel.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

/// A skeleton "Root/Arm/Hand" below another object, with a point on the hand and one that names no bone.
class PointCache : public testing::Test {
protected:
    PointCache() {
        m_asset->Points = {{.BonePath = "Root/Arm/Hand", .Position = {0, 0, 1}, .UV = {0, 0.8f}},
                           {.BonePath = "Root/Tail", .Position = {5, 5, 5}, .UV = {0, 0.8f}}};
    }

    static Host::Ref<Host::Transform> AddBone(const std::string& name, const Host::Ref<Host::Transform>& parent) {
        return Host::SceneObject::Create(name, parent)->Place();
    }

    /// Dispatches and disposes twice, and returns the first texel as it was in between.
    glm::vec4 UseGenerator() const {
        PointCacheGenerator generator(m_root, m_asset, m_kernel);
        generator.Dispatch(0, 1, glm::mat4(1));
        const auto texture = generator.GetTexture();
        // Copied before Dispose, since the texture reference is empty afterwards.
        const glm::vec4 texel = texture->Pixel(0, 0);
        generator.Dispose();
        EXPECT_FALSE(texture);
        // A dispatch and a second Dispose after the first one must be harmless.
        generator.Dispatch(0, 1, glm::mat4(1));
        generator.Dispose();
        return texel;
    }

    // Stands before the bones because members are built in this order and destroyed in reverse:
    // the world is there before the first bone and outlives the last reference.
    TestWorld m_world;
    Host::Ref<Host::Transform> m_root = AddBone("Root", AddBone("Figure", nullptr));
    Host::Ref<Host::Transform> m_arm = AddBone("Arm", m_root);
    Host::Ref<Host::Transform> m_hand = AddBone("Hand", m_arm);
    std::shared_ptr<PointCacheAsset> m_asset = std::make_shared<PointCacheAsset>();
    std::shared_ptr<Host::Kernel> m_kernel = std::make_shared<Host::Kernel>("PointCache");

    // Declared before the subscription that writes into it, so it is destroyed after that.
    std::vector<std::string> m_log;
    Host::Subscription m_logging = Host::Log::MessagesAsObservable().Subscribe(
        [this](const Host::LogMessage& message) { m_log.push_back(message.text); });
};

TEST_F(PointCache, TexelsFollowAMovedBone) {
    // Bones of inactive objects must be found too.
    m_hand->Self()->SetActive(false);
    PointCacheGenerator generator(m_root, m_asset, m_kernel);
    const auto texture = generator.GetTexture();
    m_root->SetPosition({10, 0, 0});
    m_arm->SetLocalPosition({0, 2, 0});
    generator.Dispatch(0, 1, glm::mat4(1));
    // Root (10, 0, 0), arm (0, 2, 0) and the point's own (0, 0, 1) add up to this.
    EXPECT_EQ(texture->Pixel(0, 0), glm::vec4(10, 2, 1, 1));
    EXPECT_EQ(texture->Pixel(15, 15), glm::vec4(10, 0, 0, 1)) << "The point without a bone lies at the root.";

    Host::DestroyNow(m_hand->Self());
    generator.Dispatch(0.5f, 1, m_root->WorldToLocal());
    // The last texel now shows the hand's point, although the hand is gone: its last place (10, 2,
    // 1) less the root's (10, 0, 0) is (0, 2, 1).
    EXPECT_EQ(texture->Pixel(15, 15), glm::vec4(0, 2, 1, 1));
}

TEST_F(PointCache, ADoubledBonePathIsLoggedAndHarmless) {
    AddBone("Hand", m_arm);
    EXPECT_EQ(UseGenerator(), glm::vec4(0));
    ASSERT_EQ(m_log.size(), 1);
    EXPECT_TRUE(m_log[0].contains("Root/Arm/Hand")) << m_log[0];
}

TEST_F(PointCache, The257thBoneIsLoggedAndHarmless) {
    // Root, Arm and Hand are the first three bones, so this fills up to exactly 256, which still
    // works. "Figure" lies above the root and does not count.
    for (int bone = 4; bone <= 256; ++bone) {
        AddBone(std::to_string(bone), m_root);
    }
    EXPECT_EQ(UseGenerator(), glm::vec4(0, 0, 1, 1));
    EXPECT_EQ(m_log.size(), 0);
    AddBone("257", m_root);
    EXPECT_EQ(UseGenerator(), glm::vec4(0));
    EXPECT_EQ(m_log.size(), 1);
}

}  // namespace
}  // namespace Fennic
