/*
 * Answers which node follows a result, treating the result as a position in `NextTarget`.
 */
#include "engine/state/ParamStoryline.h"

#include <algorithm>
#include <utility>

namespace Fennic::Velin {

std::shared_ptr<ParamStoryline> ParamStoryline::CreateEmpty(int index) {
    const auto row = std::make_shared<ParamStoryline>();
    row->SequenceIndex = index;
    return row;
}

bool ParamStoryline::IsEndOfStory(int returnValue) const {
    // `std::cmp_greater_equal` compares signed with unsigned correctly. With two targets, the
    // results 0 and 1 go on, while -1 and 2 end the story.
    return returnValue < 0 || std::cmp_greater_equal(returnValue, NextTarget.size());
}

int ParamStoryline::GetNextSequenceIndex(int returnValue) const {
    return IsEndOfStory(returnValue) ? -1 : NextTarget[returnValue];
}

int ParamStoryline::FindIndexInNextTarget(int sequenceID) const {
    const auto found = std::ranges::find(NextTarget, sequenceID);
    return found == NextTarget.end() ? -1 : static_cast<int>(found - NextTarget.begin());
}

}  // namespace Fennic::Velin
