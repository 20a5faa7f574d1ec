// Something that shows a text: in the world, on a panel or in a test.
#pragma once

#include <string>

namespace Host {

struct ITextTarget {
    virtual ~ITextTarget() = default;
    virtual void SetText(std::string text) = 0;
};

}  // namespace Host
