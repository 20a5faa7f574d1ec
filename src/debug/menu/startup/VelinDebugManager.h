// Data and components for a debug run that begins at a given sequence with given switches and variables. None of them
// has an effect: content may contain them, but the game does not read them. To start at a sequence, use the list of the
// debug screen.
#pragma once

#include "engine/core/VelinDefine.h"
#include "foundation/core/SingletonComponent.h"
#include "host/streams/Stream.h"

namespace Host {
class Camera;
}

namespace Fennic {
class IPermanentLoader;
}

namespace Fennic::Solvane::BootInitialization {
class IBootInitializer;
}

namespace Fennic::Velin {
class DataSequence;
class EntityPlayer;
class ObjEmotion;
}  // namespace Fennic::Velin

namespace Fennic::Velin::VelinDebug {

class VelinDebugStartData final : public Host::Object {
    HOST_TYPE(VelinDebugStartData, Host::Object, HOST_FIELD(SequenceIndex), HOST_FIELD(IsOverrideParams),
              HOST_FIELD(TemporarySequence), HOST_FIELD(LanguageVoice), HOST_FIELD(LanguageText),
              HOST_FIELD(GlobalFlags), HOST_FIELD(GameFlags), HOST_FIELD(LocalFlags), HOST_FIELD(GlobalParams),
              HOST_FIELD(GameParams), HOST_FIELD(LocalParams))

public:
    /// A switch and its state.
    struct FlagData {
        HOST_TYPE(FlagData, void, HOST_FIELD(Index), HOST_FIELD(Flag))
        int Index = 0;
        bool Flag = false;
    };

    /// A variable and its value.
    struct ParamData {
        HOST_TYPE(ParamData, void, HOST_FIELD(Index), HOST_FIELD(Param))
        int Index = 0;
        int Param = 0;
    };

    int SequenceIndex = -1;
    bool IsOverrideParams = false;  // whether the six lists are applied
    Host::Ref<DataSequence> TemporarySequence;
    Language LanguageVoice{};
    Language LanguageText{};
    std::vector<FlagData> GlobalFlags, GameFlags, LocalFlags;
    std::vector<ParamData> GlobalParams, GameParams, LocalParams;
};

class VelinDebugManager final : public SingletonComponent<VelinDebugManager> {
    HOST_TYPE(VelinDebugManager, SingletonComponent, HOST_FIELD(_debugRunData), HOST_INJECT(m_bootInitializer),
              HOST_INJECT(m_permanentLoader), HOST_OPERATION(RequestDebugRestart), HOST_OPERATION(RequestDebugReady),
              HOST_OPERATION(StartDebugVelin))

    using Moment = Host::Observable<Host::Unit>;

public:
    Host::Ref<VelinDebugStartData> DebugRunData() const { return {}; }
    void SetDebugRunData(const Host::Ref<VelinDebugStartData>& /*data*/) {}
    int DebugSequenceIndex() const { return -1; }
    Host::Ref<DataSequence> TemporarySequence() const { return {}; }

    /// Both complete at once, without an item.
    Moment DebugRestartRequestedAsObservable() const { return Moment::Empty(); }
    Moment DebugRestartReadyAsObservable() const { return Moment::Empty(); }

    void RequestDebugRestart() {}
    void RequestDebugReady() {}
    void StartDebugVelin() {}

private:
    Host::Ref<VelinDebugStartData> _debugRunData;
    Host::Ref<Solvane::BootInitialization::IBootInitializer> m_bootInitializer;
    Host::Ref<IPermanentLoader> m_permanentLoader;
};

/// Names the templates from which the preview of a scene would be made.
class PreviewObjectManager final : public SingletonComponent<PreviewObjectManager> {
    HOST_TYPE(PreviewObjectManager, SingletonComponent, HOST_FIELD(m_prefabCamera), HOST_FIELD(m_prefabPlayer),
              HOST_FIELD(m_prefabWindowImage), HOST_FIELD(m_prefabWindowText), HOST_FIELD(m_prefabEmotionIcon),
              HOST_FIELD(m_previewTag))

    Host::Ref<Host::Camera> m_prefabCamera;
    Host::Ref<EntityPlayer> m_prefabPlayer;
    Host::Ref<Host::SceneObject> m_prefabWindowImage;
    Host::Ref<Host::SceneObject> m_prefabWindowText;
    Host::Ref<ObjEmotion> m_prefabEmotionIcon;
    std::string m_previewTag = "OnlyPreview";
};

class SimulatedParameterSetup final : public Host::Component {
    HOST_TYPE(SimulatedParameterSetup, Host::Component)
};

}  // namespace Fennic::Velin::VelinDebug
