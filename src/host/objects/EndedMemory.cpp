#include "host/objects/EndedMemory.h"

namespace Host {

EndedMemory::~EndedMemory() {
    if (--s_depth == 0) {
        const std::vector<Pin> released = std::exchange(s_kept, {});
    }
}

}  // namespace Host
