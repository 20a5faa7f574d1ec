// The two banners of the pattern game's panel, and the table of what they show for each event. `SubQuest001BackPanel`
// sets them up, starts them and ends them.
#pragma once

#include "game/minigames/pattern/CutInType.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Color.h"
#include "host/picture/visuals/Sprite.h"
#include "host/services/LocaleAsset.h"

namespace Fennic::Solvane::SubQuest {

class SubQuest001CutIn final : public Host::Component {
    HOST_TYPE(SubQuest001CutIn, Host::Component, HOST_FIELD(m_references), HOST_OPERATION(StartCutInA),
              HOST_OPERATION(EndCutInA), HOST_OPERATION(StartCutInB), HOST_OPERATION(EndCutInB))

public:
    struct References {
        HOST_TYPE(References, void, HOST_FIELD(CutInAnimatorA), HOST_FIELD(CutInAnimatorB))

        Host::Ref<Host::StateAnimator> CutInAnimatorA;
        Host::Ref<Host::StateAnimator> CutInAnimatorB;
    };

    void StartCutInA() { m_references.CutInAnimatorA->Play("cutin_a_start"); }
    void EndCutInA() { m_references.CutInAnimatorA->Play("cutin_a_end"); }
    void StartCutInB() { m_references.CutInAnimatorB->Play("cutin_B_start"); }
    void EndCutInB() { m_references.CutInAnimatorB->Play("cutin_B_end"); }

private:
    References m_references;
};

class SubQuest001CutInSetting final : public Host::Object {
    HOST_TYPE(SubQuest001CutInSetting, Host::Object, HOST_FIELD(CutInElements))

public:
    struct CutInElement {
        HOST_TYPE(CutInElement, void, HOST_FIELD(Type), HOST_FIELD(Color), HOST_FIELD(IntensityRate), HOST_FIELD(IsA),
                  HOST_FIELD(Sprite0), HOST_FIELD(Sprite1))

        CutInType Type = CutInType::GameStart;
        Host::Color Color;        // the colour of the banner's surface; its alpha has no effect
        float IntensityRate = 0;  // multiplies that colour to get the surface's emission
        bool IsA = false;         // must agree with the event's kind in Banners.cpp, or the other banner is prepared
        Host::LocaleAssetRef<Host::Sprite> Sprite0;
        Host::LocaleAssetRef<Host::Sprite> Sprite1;  // only banner A has a second picture
    };

    std::vector<CutInElement> CutInElements;
};

}  // namespace Fennic::Solvane::SubQuest
