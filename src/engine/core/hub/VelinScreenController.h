// Fades of the whole screen, and the layers of the system: the game itself, menus, and what else lies over it.
//
//     co_await VelinManager::Screen()->FadeScreenSequenceNormalAsync(ColorDefine::Black, 0.5f, token);
//
// Owners reserve a layer, and the highest one is shown, after a short darkness:
//
//     VelinManager::Screen()->ReserveSystemSceneLayer(SystemSceneLayerType::InMenu, this);
//     VelinManager::Screen()->DisposeSystemSceneLayer(this);
//
// There are three stacks of colours, for three ways to show them: the normal fade, the blink and the automatic blink.
// Features add elements of their own to the first two.
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/hub/BaseVelinController.h"
#include "foundation/animation/ColorBlendContainer.h"
#include "foundation/animation/Tweener.h"
#include "foundation/core/ReservePriorityList.h"

#include <memory>

namespace Fennic::Velin {

class IObjBackground;

class VelinScreenController final : public BaseVelinPernamentController {
    using Color = Host::Color;
    using Token = Host::CancellationToken;

public:
    VelinScreenController();

    // ---- Fades, from the colour that is there or from `from`. One fade replaces the one before it. A token that fires
    // stops those of the system where they are, and takes the others to their end; the task ends normally ----

    // The system's two are crossed: `Normal` fades `FadeColorSystemBlink`, `Blink` fades `FadeColorSystemNormal`.
    Host::Task<> FadeScreenSystemNormalAsync(Color to, float duration, Token token = {});
    Host::Task<> FadeScreenSystemNormalAsync(Color from, Color to, float duration, Token token = {});
    Host::Task<> FadeScreenSystemBlinkAsync(Color to, float duration, Token token = {});
    Host::Task<> FadeScreenSystemBlinkAsync(Color from, Color to, float duration, Token token = {});

    Host::Task<> FadeScreenSequenceNormalAsync(Color to, float duration, Token token = {});
    Host::Task<> FadeScreenSequenceNormalAsync(Color from, Color to, float duration, Token token = {});
    Host::Task<> FadeScreenSequenceBlinkAsync(Color to, float duration, Token token = {});
    Host::Task<> FadeScreenSequenceBlinkAsync(Color from, Color to, float duration, Token token = {});
    Host::Task<> FadeAutoFadeBlinkAsync(Color to, float duration, Token token = {});
    Host::Task<> FadeAutoFadeBlinkAsync(Color from, Color to, float duration, Token token = {});

    /// From black, as the player finds himself somewhere else.
    void DoRecenterFade();

    // ---- Colours of the single elements. Writing does not stop a fade ----

    const Color& FadeColorSystemNormal() const { return _blendElementSystemNormal->Value(); }
    void SetFadeColorSystemNormal(const Color& color) { _blendElementSystemNormal->SetValue(color); }
    const Color& FadeColorSystemBlink() const { return _blendElementSystemBlink->Value(); }
    void SetFadeColorSystemBlink(const Color& color) { _blendElementSystemBlink->SetValue(color); }
    const Color& FadeColorSequenceNormal() const { return _blendElementSequenceNormal->Value(); }
    void SetFadeColorSequenceNormal(const Color& color) { _blendElementSequenceNormal->SetValue(color); }
    const Color& FadeColorSequenceBlink() const { return _blendElementSequenceBlink->Value(); }
    void SetFadeColorSequenceBlink(const Color& color) { _blendElementSequenceBlink->SetValue(color); }

    /// Leaves the story's own fades out of the picture, or takes them in again.
    void SetIgnoreSequenceFade(bool isIgnored);

    // ---- What is shown ----

    /// Does a fade of the system run?
    bool IsFading() const;

    /// Does anything cover the picture? And is it one of the elements above?
    bool HasAnyFade() const;
    bool HasAnyDefaultElementFade() const;

    /// As of the last late update.
    Host::ReadOnlyValue<Color> ReactiveFadeColorNormal() const { return _blendContainerFadeNormal.ReactiveOutput(); }
    Host::ReadOnlyValue<Color> ReactiveFadeColorBlink() const { return _blendContainerFadeBlink.ReactiveOutput(); }
    Host::ReadOnlyValue<Color> ReactiveAutoFadeColorBlink() const {
        return m_blendContainerAutoFadeSystem.ReactiveOutput();
    }

    /// For elements of one's own.
    ColorBlendContainer& BlendContainerFadeNormal() { return _blendContainerFadeNormal; }
    ColorBlendContainer& BlendContainerFadeBlink() { return _blendContainerFadeBlink; }

    /// The colour that the eye camera was given here for whatever the scene leaves empty. Scenes and commands may give
    /// it another one directly.
    const Color& ClearColor() const { return _tweenerClearColor.Value(); }
    void SetClearColor(const Color& color);
    Host::ReadOnlyValue<Color> ReactiveClearColor() const { return _tweenerClearColor.ReactiveValue(); }

    // ---- Layers of the system ----

    /// In place of the owner's reservation before. Nobody is ignored.
    void ReserveSystemSceneLayer(SystemSceneLayerType layer, const Host::Identity& owner);
    void DisposeSystemSceneLayer(const Host::Identity& owner);

    /// The highest one that is reserved, and the one that is shown.
    SystemSceneLayerType TargetSystemSceneLayer() const;
    SystemSceneLayerType CurrentSystemSceneLayer() const { return _currentSystemSceneLayer; }
    bool IsInTransitionSystemSceneLayer() const { return _currentSystemSceneLayer != TargetSystemSceneLayer(); }

    /// How dark it is in between, from 0 to 1.
    float SystemSceneLayerTransitionAlpha() const { return _alphaSystemSceneLayerTransition; }

    bool IsSystemSceneLayerCurrent(SystemSceneLayerType layer) const { return _currentSystemSceneLayer == layer; }

    /// And without any darkness left or to come?
    bool IsSystemSceneLayerCurrentCompletely(SystemSceneLayerType layer) const;

    /// The layer that begins to go dark and is dark, then the one that comes out of the darkness and is there.
    Host::Observable<SystemSceneLayerType> SystemSceneLayerOutStartAsObservale() const;
    Host::Observable<SystemSceneLayerType> SystemSceneLayerOutEndAsObservale() const;
    Host::Observable<SystemSceneLayerType> SystemSceneLayerInStartAsObservale() const;
    Host::Observable<SystemSceneLayerType> SystemSceneLayerInEndAsObservale() const;

    void OnVelinStart() override;
    void OnVelinClose() override;

private:
    using Element = ColorBlendContainer::ElementPtr;

    void FollowLayers();
    void OnLateUpdate();
    void Darken(float step);
    void Lighten(float step);
    void ShowSequenceFades(const Color& normal, const Color& blink);

    ColorBlendContainer _blendContainerFadeBlink;
    ColorBlendContainer _blendContainerFadeNormal;
    ColorBlendContainer m_blendContainerAutoFadeSystem;
    Element _blendElementSystemBlink;
    Element _blendElementSystemNormal;
    Element _blendElementSequenceBlink;
    Element _blendElementSequenceNormal;
    Element _blendElementRecenterFade;
    Element m_blendElementAutoFadeSystem;
    Element _blendElementSystemSceneLayer;  // the darkness between two layers

    float _alphaSystemSceneLayerTransition = 0;
    SystemSceneLayerType _currentSystemSceneLayer = SystemSceneLayerType::InGame;
    ReservePriorityList _reserveSystemSceneLayer{static_cast<int>(SystemSceneLayerType::MAX)};
    Tweener<Color> _tweenerClearColor;

    Host::Subject<SystemSceneLayerType> _subjectSystemSceneLayerInStart;
    Host::Subject<SystemSceneLayerType> _subjectSystemSceneLayerInEnd;
    Host::Subject<SystemSceneLayerType> _subjectSystemSceneLayerOutStart;
    Host::Subject<SystemSceneLayerType> _subjectSystemSceneLayerOutEnd;
};

}  // namespace Fennic::Velin
