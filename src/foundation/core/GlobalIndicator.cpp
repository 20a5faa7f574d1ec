/*
 * Keeps one id for the whole process, and each SetId replaces the previous one.
 */
#include "foundation/core/GlobalIndicator.h"

namespace Fennic::InteractableObject::GlobalIndicator {
namespace {

int s_IndicateId = 0;

}  // namespace

void SetId(int id) {
    s_IndicateId = id;
}

int GetCurrent() {
    return s_IndicateId;
}

}  // namespace Fennic::InteractableObject::GlobalIndicator
