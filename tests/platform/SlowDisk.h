// A fixture whose tests run twice: with the normal disk, and with one that takes several frames for each file.
//
//     class SavingTest : public Platform::TestWithBothDisks { ... };
//     INSTANTIATE_TEST_SUITE_P(Disk, SavingTest, Platform::BothDisks, Platform::DiskName);
//     TEST_P(SavingTest, BringsTheGameBack) { ... }
#pragma once

#include "platform/files/FileUtilities.h"

#include <gtest/gtest.h>

#include <string>

namespace Fennic::Platform {

/// The parameter is the minimum number of frames for each file operation.
class TestWithBothDisks : public testing::TestWithParam<int> {
protected:
    TestWithBothDisks() { FileUtilities::SetFramesPerOperation(GetParam()); }
    ~TestWithBothDisks() override { FileUtilities::SetFramesPerOperation(0); }
};

inline const auto BothDisks = testing::Values(0, 4);

inline std::string DiskName(const testing::TestParamInfo<int>& disk) {
    return disk.param == 0 ? "Fast" : "Slow";
}

}  // namespace Fennic::Platform
