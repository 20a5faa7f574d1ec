#include "host/frame/PlayTime.h"

#include <vector>

namespace Host {
namespace {

int s_lastHold = 0;
std::vector<int> s_holds;  // the numbers of those that last, the newest at the end

}  // namespace

int PlayTime::HoldsSoFar() {
    return s_lastHold;
}

bool PlayTime::IsHeld() const {
    return !s_holds.empty() && s_holds.back() > m_holdsBefore;
}

Subscription HoldPlayTime() {
    s_holds.push_back(++s_lastHold);
    return Subscription([number = s_lastHold] { std::erase(s_holds, number); });
}

}  // namespace Host
