/*
 * Formats one row of the event table as a single line of text with labelled numbers.
 */
#include "engine/core/hub/EventStatusParamData.h"

#include <fmt/format.h>

namespace Fennic::Velin {

std::string EventStatusParam::ToString() const {
    return fmt::format("EventID:{}, SubID:{}, Positive:{}, Negative:{}, NoReaction:{}", EventID, SubID, Positive,
                       Negative, NoReaction);
}

}  // namespace Fennic::Velin
