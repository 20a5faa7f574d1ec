// Calls a function before each test, so that a program may run several of them:
//
//     inline const bool hasEmptyTrace = BeforeEachTest([] { trace.clear(); });
#pragma once

#include <gtest/gtest.h>

inline bool BeforeEachTest(void (*renew)()) {
    struct Listener : testing::EmptyTestEventListener {
        explicit Listener(void (*function)()) : m_renew(function) {}
        void OnTestStart(const testing::TestInfo&) override { m_renew(); }
        void (*m_renew)();
    };
    testing::UnitTest::GetInstance()->listeners().Append(new Listener(renew));
    return true;
}
