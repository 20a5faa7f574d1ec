// Fades the whole screen, and switches between the system's layers: the game itself, menus, and what else lies over it.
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
#include "foundation/core/ReservePriorityList.h"

#include <memory>

namespace Fennic::Velin {

class IObjBackground;

class VelinScreenController final : public BaseVelinPernamentController {
    using Color = Host::Color;
    using Token = Host::CancellationToken;

public:
    VelinScreenController();

    // ---- Fades ----
    // A fade starts at the current colour or at `from`, takes `duration` seconds, and replaces the one before it. When
    // the token fires, a system fade stops where it is and any other jumps to its end; the task ends normally.
    // The two system fades are crossed: `Normal` fades `FadeColorSystemBlink`, `Blink` fades `FadeColorSystemNormal`.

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

    /// Fades in from black. Called in the frame in which the player's view jumps, it keeps him from seeing that.
    void DoRecenterFade();

    // ---- Colours of the single elements. Setting one does not stop a fade ----

    const Color& FadeColorSystemNormal() const { return _blendElementSystemNormal->Value(); }
    void SetFadeColorSystemNormal(const Color& color) { _blendElementSystemNormal->SetValue(color); }
    const Color& FadeColorSystemBlink() const { return _blendElementSystemBlink->Value(); }
    void SetFadeColorSystemBlink(const Color& color) { _blendElementSystemBlink->SetValue(color); }
    const Color& FadeColorSequenceNormal() const { return _blendElementSequenceNormal->Value(); }
    void SetFadeColorSequenceNormal(const Color& color) { _blendElementSequenceNormal->SetValue(color); }
    const Color& FadeColorSequenceBlink() const { return _blendElementSequenceBlink->Value(); }
    void SetFadeColorSequenceBlink(const Color& color) { _blendElementSequenceBlink->SetValue(color); }

    /// The colour at which that element's running fade ends, or its colour when none is running.
    const Color& FadeTargetSequenceBlink() const { return _blendElementSequenceBlink->Target(); }

    /// Leaves the story's own fades out of the picture, or takes them in again.
    void SetIgnoreSequenceFade(bool isIgnored);

    // ---- What is shown ----

    /// Whether a system fade or an automatic blink is running.
    bool IsFading() const;

    /// Whether the last picture was hidden entirely, so that nobody notices what changes before the next one.
    bool IsCovered() const;

    /// Whether anything covers the picture. The second considers only the four colours above.
    bool HasAnyFade() const;
    bool HasAnyDefaultElementFade() const;

    /// The blended colour of each stack, as of the last late update.
    Host::ReadOnlyValue<Color> ReactiveFadeColorNormal() const { return _blendContainerFadeNormal.ReactiveOutput(); }
    Host::ReadOnlyValue<Color> ReactiveFadeColorBlink() const { return _blendContainerFadeBlink.ReactiveOutput(); }
    Host::ReadOnlyValue<Color> ReactiveAutoFadeColorBlink() const {
        return m_blendContainerAutoFadeSystem.ReactiveOutput();
    }

    /// The stacks to which features add elements of their own.
    ColorBlendContainer& BlendContainerFadeNormal() { return _blendContainerFadeNormal; }
    ColorBlendContainer& BlendContainerFadeBlink() { return _blendContainerFadeBlink; }

    /// The clear colour of the eye camera, as last set here. Scenes and commands may also set it directly on the
    /// camera.
    const Color& ClearColor() const { return _clearColor.Value(); }
    void SetClearColor(const Color& color);
    Host::ReadOnlyValue<Color> ReactiveClearColor() const { return _clearColor.ReadOnly(); }

    // ---- Layers of the system ----

    /// Reserves a layer for `owner`, in place of its earlier reservation. An empty owner is ignored.
    void ReserveSystemSceneLayer(SystemSceneLayerType layer, const Host::Identity& owner);
    void DisposeSystemSceneLayer(const Host::Identity& owner);

    /// The highest reserved layer, and the layer that is shown.
    SystemSceneLayerType TargetSystemSceneLayer() const;
    SystemSceneLayerType CurrentSystemSceneLayer() const { return _currentSystemSceneLayer; }
    bool IsInTransitionSystemSceneLayer() const { return _currentSystemSceneLayer != TargetSystemSceneLayer(); }

    /// The darkness during a transition between layers, from 0 (clear) to 1 (black).
    float SystemSceneLayerTransitionAlpha() const { return _alphaSystemSceneLayerTransition; }

    bool IsSystemSceneLayerCurrent(SystemSceneLayerType layer) const { return _currentSystemSceneLayer == layer; }

    /// Whether `layer` is shown, and no transition is running or about to start.
    bool IsSystemSceneLayerCurrentCompletely(SystemSceneLayerType layer) const;

    /// "Out" emits the layer that starts to darken, and is black; then "In" the next one as it starts to appear, and is
    /// fully visible.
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
    Host::ReactiveValue<Color> _clearColor;

    Host::Subject<SystemSceneLayerType> _subjectSystemSceneLayerInStart;
    Host::Subject<SystemSceneLayerType> _subjectSystemSceneLayerInEnd;
    Host::Subject<SystemSceneLayerType> _subjectSystemSceneLayerOutStart;
    Host::Subject<SystemSceneLayerType> _subjectSystemSceneLayerOutEnd;
};

}  // namespace Fennic::Velin
