/*
 * Keeps the list of touched objects and the one selected object, and turns changes in them into
 * events. A grab selects an object, `Update` then drives its indicator from the two inputs, and
 * completion, release or destruction ends the selection. The selection is cleared before the event
 * that reports its end, so listeners can call back into the processor.
 */
#include "game/exploration/psychometry/PsychometryPlayerProcessor.h"

#include "host/base/Log.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic::Solvane::Psychometry::Impl {
namespace {

constexpr std::size_t MostHovers = 32;  // so many fit without an allocation

Host::Ref<IPsychometryIndicator> IndicatorOf(const Host::Ref<IPsychometryObject>& target) {
    return target ? target->Indicator() : nullptr;
}

}  // namespace

PsychometryPlayerProcessor::PsychometryPlayerProcessor(Parts parts) : m_parts(std::move(parts)) {
    m_hovers.reserve(MostHovers);
}

bool PsychometryPlayerProcessor::ValidateReadyCompletion(const Target& target) {
    const auto indicator = IndicatorOf(target);
    return indicator && indicator->IsCompleted();
}

// ---- Touching ----

void PsychometryPlayerProcessor::OnHoverEntered(const Target& target) {
    if (!IsValid(target)) {
        return;
    }
    m_hovers.push_back(target);
    // Only the step from none to one is reported: touching A and then B runs the event once. An
    // object entered twice has two entries, and each exit removes one.
    if (m_hovers.size() == 1) {
        m_parts.onHoverEntered->Run();
    }
}

void PsychometryPlayerProcessor::OnHoverExited(const Target& target) {
    const auto found = std::ranges::find(m_hovers, target);
    // The validator is not asked here, since an object that became unavailable after the touch
    // must still leave the list.
    if (!target || found == m_hovers.end()) {
        return;
    }
    m_hovers.erase(found);
    if (m_hovers.empty()) {
        m_parts.onHoverExited->Run();
    }
}

// ---- Holding ----

bool PsychometryPlayerProcessor::OnSelectEntered(const Target& target) {
    // `m_select` is tested as an optional, so a destroyed object still blocks new grabs until
    // `Update` clears it.
    if (m_select || !IsValid(target) || ValidateReadyCompletion(target)) {
        return false;
    }
    if (!target->Indicator()) {
        WarnOfMissingIndicator(target);
        return false;
    }
    m_select = target;
    m_parts.onSelectEntered->Run();
    return true;
}

void PsychometryPlayerProcessor::WarnOfMissingIndicator(const Target& target) {
    // Drops destroyed objects, so that the list does not keep growing.
    std::erase_if(m_warnedOf, [](const Target& each) { return !each; });
    if (std::ranges::count(m_warnedOf, target) == 0) {
        m_warnedOf.push_back(target);
        Host::Log::Warning(
            fmt::format("{} cannot be read, because it has no indicator.", target.HostObject()->ObjectName()));
    }
}

bool PsychometryPlayerProcessor::OnSelectExited(const Target& target) {
    if (!target || m_select != target) {
        return false;
    }
    m_select.reset();  // first, because a listener may make the hand let go
    // A reading that completed after the last `Update` is reported here, so `onComplete` and then
    // `onSelectExited` both run.
    if (ValidateReadyCompletion(target)) {
        m_parts.onComplete->Run();
    } else if (const auto indicator = IndicatorOf(target)) {
        indicator->Cancel();
    }
    m_parts.onSelectExited->Run();
    return true;
}

// ---- Each frame ----

void PsychometryPlayerProcessor::Update() {
    // The count keeps the exit event from running in each frame in which the list is empty anyway.
    if (std::erase_if(m_hovers, [](const Target& each) { return !each; }) > 0 && m_hovers.empty()) {
        m_parts.onHoverExited->Run();
    }
    if (!m_select) {
        return;
    }
    const auto indicator = IndicatorOf(*m_select);
    if (indicator && !indicator->IsCompleted()) {
        return FollowInputs(indicator);
    }
    // After this, the hand's later release no longer matches in `OnSelectExited`, so completion is
    // not reported twice. Without an indicator the reading counts as released.
    m_select.reset();
    (indicator ? m_parts.onComplete : m_parts.onSelectExited)->Run();
}

/// Any listener may destroy the object, or end the selection.
void PsychometryPlayerProcessor::FollowInputs(const Host::Ref<IPsychometryIndicator>& indicator) const {
    const auto goesOn = [&] { return m_select && indicator; };
    if (m_parts.inputUntrigger->Validate()) {
        m_parts.onCancel->Run();
        if (goesOn()) {
            indicator->Cancel();
        }
    } else if (m_parts.inputTrigger->Validate()) {
        m_parts.onResume->Run();
        if (goesOn()) {
            indicator->Play();
        }
    }
    // If neither input is valid, a tween under way simply goes on and its progress is still
    // reported.
    if (goesOn()) {
        m_parts.onUpdate->Run(indicator->ProgressRate());
    }
}

void PsychometryPlayerProcessor::Disable() {
    m_hovers.clear();
    const auto indicator = IndicatorOf(GetSelectedPsychometryObject());
    m_select.reset();
    // A completed `PsychometryIndicator` ignores `Cancel`, so it has to be reset instead.
    if (indicator && indicator->IsCompleted()) {
        indicator->ResetCompletion();
    } else if (indicator) {
        indicator->Cancel();
    }
}

}  // namespace Fennic::Solvane::Psychometry::Impl
