/*
 * Checks that an exception carries its type name, its message and the exception that led to it,
 * and that Describe joins all three into one text.
 */
#include "host/base/Errors.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

TEST(Errors, TellTypeMessageAndCause) {
    try {
        try {
            throw std::out_of_range("no such row");
        } catch (...) {
            // current_exception() has to be called inside this handler, where it still names the
            // out_of_range.
            throw SerializationException("The table is damaged.", "StateFile", std::current_exception());
        }
    } catch (const Exception& failure) {
        EXPECT_EQ(failure.TypeName(), "SerializationException");
        EXPECT_STREQ(failure.what(), "The table is damaged.");
        EXPECT_EQ(Describe(std::current_exception()),
                  "SerializationException: The table is damaged. (caused by out_of_range: no such row)");
    }
}

}  // namespace
}  // namespace Host
