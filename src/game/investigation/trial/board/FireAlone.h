#pragma once

#include "host/animation/states/StateAnimator.h"

#include <initializer_list>

namespace Fennic::Velin::Props::Inspection {

/// Resets all triggers, and then fires one of them. Otherwise a trigger that no transition has taken would act long
/// afterwards, and for example hide a card that has just appeared.
inline void FireAlone(Host::StateAnimator& animator, std::initializer_list<const char*> triggers,
                      std::string_view trigger) {
    for (const char* const earlier : triggers) {
        animator.Reset(earlier);
    }
    animator.Fire(trigger);
}

}  // namespace Fennic::Velin::Props::Inspection
