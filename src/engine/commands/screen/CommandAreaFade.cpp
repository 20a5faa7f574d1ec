/*
 * Sweeps a coloured sphere around an entity, frame by frame, through global shader properties.
 * PlayAsync finds the entity and packs the settings into a Sphere, which FadeAsync owns from then
 * on. The sequence may wait for the sweep or go on, but the sweep itself is bound to the lifetime
 * of the game.
 */
#include "engine/commands/screen/CommandAreaFade.h"

#include "engine/core/EntityException.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/entities/BaseEntity.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "host/frame/EachFrameFor.h"
#include "host/objects/Transform.h"

namespace Fennic::Velin {
namespace {

/// All that a fade needs, so that it can outlive its command.
struct Sphere {
    /// Shows the sphere between closed (0) and open (1), which switches it off.
    void Show(float t) {
        constexpr float EdgeWidth = 0.1f;
        // Remembers the last position, so that the sphere stays where it was once the target is
        // gone.
        centre = target ? target->Position() : centre;
        ShaderGlobalProperty::SetTransition(centre, color, color, EdgeWidth, t, maxDistance, minDistance);
    }

    Host::Ref<Host::Transform> target;
    Host::Color color;
    float minDistance;
    float maxDistance;
    glm::vec3 centre{0};
};

Host::Task<> FadeAsync(Sphere sphere, bool isFadeIn, float duration, EaseFunction::Types ease) {
    const Host::CancellationToken gameEnd = VelinManager::Events()->GameLifetime();
    // Works on its own copy of the sphere, since the coroutine's frame may be gone by then.
    // Opening it keeps a closed world from outlasting the game.
    CommandUtility::WhenGameEnds([sphere]() mutable { sphere.Show(1); });
    const auto show = [&](float progress) {
        // A quarter of the way through, a fade-in is 0.25 open and a fade-out 0.75.
        const float openness = isFadeIn ? progress : 1 - progress;
        // The last step bypasses the easing, so the sweep ends at exactly 0 or 1 whatever the
        // curve returns there.
        sphere.Show(progress < 1 ? EaseFunction::Evaluate(ease, 0, 1, openness) : openness);
    };
    const auto fade = ShaderGlobalProperty::TransitionChanging().Start(gameEnd);
    co_await Host::EachFrameFor(duration, fade.WhileNewest(show), gameEnd);
}

}  // namespace

Host::Task<> CommandAreaFade::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    const auto entity = ParamEntityTargetHelper::GetEntity(TargetEntity, &processor);
    if (!entity) {
        throw EntityTargetNotExistException(TargetEntity.ToText());
    }
    const Sphere sphere{entity->Place(), Color, MinDistance, MaxDistance};
    const auto fade = FadeAsync(sphere, IsFadeIn, Duration, EaseType);
    // The token goes to the waiting alone. FadeAsync never gets it, so a cancelled sequence leaves
    // the sweep running.
    co_await CommandUtility::WaitOrLetRun(CommandUtility::UntilOverAsync(fade, std::move(token)), IsWait);
}

}  // namespace Fennic::Velin
