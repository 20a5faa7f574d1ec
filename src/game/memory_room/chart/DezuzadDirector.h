// Plays the story's step into the next day on the chart of its room. Put it on an object of its own.
#pragma once

#include "game/memory_room/chart/BaseDezuzadDirector.h"
#include "game/memory_room/chart/DezuzadViews.h"

namespace Fennic::Solvane::MemoryRoom {

class DezuzadDirector final : public BaseDezuzadDirector {
    HOST_TYPE(DezuzadDirector, BaseDezuzadDirector, HOST_FIELD(m_oneChapterChangeDuration),
              HOST_FIELD(m_rotateTargetAngle), HOST_FIELD(m_rotateDuration), HOST_INJECT(m_chapterNodeBrowser),
              HOST_INJECT(m_carouselRotator))

public:
    bool IsDirecting() const override { return m_isDirecting; }
    Host::Task<> PlayStepOverSecondDayAsync(Host::CancellationToken token) override;

private:
    float m_oneChapterChangeDuration = 1.5f;  // seconds
    float m_rotateTargetAngle = 20;           // degrees: the carousel's step from day to day
    float m_rotateDuration = 1.5f;            // seconds
    Host::Ref<IDezuzadChapterNodeBrowser> m_chapterNodeBrowser;
    Host::Ref<IDezuzadCarouselRotator> m_carouselRotator;
    bool m_isDirecting = false;
};

}  // namespace Fennic::Solvane::MemoryRoom
