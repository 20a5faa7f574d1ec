/*
 * Shows one day's picture by fading it, and lets the hover events of the day's interactable drive
 * the same fades. Initialize stores the day's data, which picks the picture and is read again at
 * each hover event to decide whether the node reacts. ShowAsync and HideAsync both go through
 * FadeAsync, so they share one run slot and a later request ends the earlier one.
 */
#include "game/memory_room/carousel/DezuzadDailyNode.h"

#include "game/memory_room/chart/FadePicture.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::MemoryRoom {

void DezuzadDailyNode::OnCreated() {
    const auto isOpen = [this] { return OpenState() == DezuzadOpenState::OpenedAndSatisfied; };
    m_hoverInteractable->HoverEntered()
        .AsObservable()
        .Where(isOpen)
        .Subscribe([this] { HideAsync(true, {}).Forget(); })
        .AddTo(this);
    m_hoverInteractable->HoverExited()
        .AsObservable()
        .Where(isOpen)
        .Subscribe([this] { ShowAsync(true, {}).Forget(); })
        .AddTo(this);
}

void DezuzadDailyNode::Initialize(const DezuzadDailyDto& dailyDto) {
    m_dailyDto = dailyDto;
    // Checked after the new data is stored, because OpenState reads m_dailyDto.
    if (OpenState() < DezuzadOpenState::NotOpenedAndUnrecognizable ||
        OpenState() > DezuzadOpenState::OpenedAndSatisfied) {
        throw Host::ArgumentOutOfRangeException("m_openState", std::to_underlying(OpenState()));
    }
    m_dezuzadImageRenderer->SetSprite(IsOpened() ? dailyDto.DayThumbnail : nullptr);
}

Host::Task<> DezuzadDailyNode::ShowAsync(bool playAnimation, Host::CancellationToken token) {
    m_dezuzadImageRenderer->SetEnabled(true);
    co_await FadeAsync(1, playAnimation ? m_fadeInDuration : 0, token);
}

Host::Task<> DezuzadDailyNode::HideAsync(bool playAnimation, Host::CancellationToken token) {
    // The renderer is switched off only when the fade reports true. A fade-out that does not
    // finish must leave it on for the ShowAsync that may have replaced it.
    if (co_await FadeAsync(0, playAnimation ? m_fadeOutDuration : 0, token)) {
        m_dezuzadImageRenderer->SetEnabled(false);
    }
}

Host::Task<bool> DezuzadDailyNode::FadeAsync(float alpha, float seconds, const Host::CancellationToken& token) {
    const PictureFade fade{.alpha = alpha, .seconds = seconds, .onCancel = Host::OnCancel::StopAndThrow};
    return FadePictureAsync(m_dezuzadImageRenderer, fade, m_fading.Start(token));
}

void DezuzadDailyPool::OnCreated() {
    Initialize();
    Reserve(m_poolCount);
}

}  // namespace Fennic::Solvane::MemoryRoom
