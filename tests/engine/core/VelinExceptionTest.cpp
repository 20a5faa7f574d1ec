/*
 * Compares the message of each kind of exception, for each of its constructors used here, with the
 * exact text expected.
 */
#include "engine/core/VelinException.h"

#include "TestWorld.h"
#include "engine/core/EntityException.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

// Its name is all that counts. The messages show it without the namespaces around it.
class EntityAddonActions {};

TEST(VelinException, SaysWhatHappened) {
    TestWorld world;
    const auto door = Host::SceneObject::Create("Door")->Place();
    const std::type_info& addon = typeid(EntityAddonActions);
    // The pairs hold the base class by value, so each exception is cut down to its VelinException
    // part when it is stored. The messages come out right because that part carries the finished
    // text; one built by an override in a derived class would be lost here.
    const std::pair<VelinException, const char*> cases[] = {
        {EntityAddonNotExistedException(door, addon), "Entity 'Door' doesn't have Addon 'EntityAddonActions'."},
        {EntityTargetNotExistException("Door"), "Entity Door is not existed."},
        {IndexDuplicatedException(3), "Target index '3' is already occupied."},
        {FailedToReadParamException(), "Failed to read command from param."},
        {FailedToReadParamException(nullptr), "Failed to read 'NULL' from param."},
        {FailedToReadParamException(&addon), "Failed to read 'EntityAddonActions' from param."},
        {ScenarioTextIndexNotImplementedException(), "Tried to use unimplemented Scenario Text index."},
        {ScenarioTextIndexNotImplementedException(5), "Scenario Text ID[5] is not implemented."},
        {ScenarioTextIndexNotImplementedException(1, 5), "Scenario Text ID[1, 5] is not implemented."},
    };
    for (const auto& [exception, message] : cases) {
        EXPECT_EQ(exception.Message(), message);
    }
}

}  // namespace
}  // namespace Fennic::Velin
