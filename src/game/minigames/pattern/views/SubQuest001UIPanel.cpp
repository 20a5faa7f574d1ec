/*
 * Starts a banner for an event and tints a group of sprites. Both ways of playing a banner go
 * through one lookup, and nothing is touched unless it finds an entry. The panel's colour is kept
 * in a field of its own, which a fade reads as its start and writes back through the setter. A new
 * fade therefore continues from whatever colour the last one had reached.
 */
#include "game/minigames/pattern/views/SubQuest001UIPanel.h"

#include "game/boot/localization/LocalizedAssetEvents.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::SubQuest {
namespace {

constexpr const char* CutInState = "SQE_CutIn";
constexpr float NearlyOver = 0.99f;  // of the state's length

}  // namespace

/// Returns false when the event has no entry.
bool SubQuest001UIPanel::StartCutIn(CutInType type) {
    const auto entry = std::ranges::find(m_cutInElements, type, &CutInElement::Type);
    if (entry == m_cutInElements.end()) {
        return false;
    }
    m_cutInAnimationParent->SetActive(true);
    m_cutInText->SetReference(entry->Sprite);
    // The explicit time of 0 starts the state from its beginning, even if an earlier banner is
    // still playing.
    m_cutInAnimator->Play(CutInState, 0, 0);
    OnCutIn();
    return true;
}

bool SubQuest001UIPanel::IsFinishCutIn() const {
    return m_cutInAnimator->Current().time >= NearlyOver;
}

Host::Task<> SubQuest001UIPanel::PlayCutInAsync(CutInType type, Host::CancellationToken token) {
    if (StartCutIn(type)) {
        co_await m_cutInAnimator->PlayToEndAsync(CutInState, {.layer = 0, .time = 0, .token = token});
    }
}

void SubQuest001UIPanel::ChangeBackPanelColor(BackPanelType type, float time) {
    const Host::Color target = type == BackPanelType::Bad     ? m_badColor
                               : type == BackPanelType::Death ? m_deathColor
                                                              : m_goodColor;
    // The running fade has to go first, or two tweens would write the colour in turn.
    m_backPanelColorChangeTweener.Kill();
    // Both lambdas capture `this`, hence the link to this component.
    m_backPanelColorChangeTweener = Host::Tween::To([this] { return m_panelColor; },
                                                    [this](Host::Color color) { SetPanelColor(color); }, target, time)
                                        .LinkTo(this);
}

void SubQuest001UIPanel::SetPanelColor(const Host::Color& color) {
    m_panelColor = color;
    for (const auto& sprite : m_backPanelSprites) {
        sprite->SetColor(color);
    }
}

void SubQuest001UIPanel::ShowBackPanel() {
    m_spriteAnimator->Set("IsShow", true);
}

void SubQuest001UIPanel::HideBackPanel() {
    m_spriteAnimator->Set("IsShow", false);
}

}  // namespace Fennic::Solvane::SubQuest
