// The base of the commands that play one named clip: on a character's body or face, on a prop, or on the avatar's arms.
// The clip is preloaded with the sequence.
#pragma once

#include "engine/commands/character/BaseCommandCharacter.h"

#include <string>

namespace Fennic::Velin {

/// Lets editors pick the clip of any command that plays one. The game does not read it.
class ICommandCharaAnimation {
public:
    virtual ~ICommandCharaAnimation() = default;

    virtual MotionConst::MotionType AnimationMotionType() const = 0;
    virtual void SetAnimationMotionType(MotionConst::MotionType type) = 0;
    virtual const std::string& AnimationMotionName() const = 0;
    virtual void SetAnimationMotionName(std::string name) = 0;

    /// The index of the character whose clips are offered. For a command without targets it is always 0.
    virtual int AnimationTargetEntityPrimaryIndex() const = 0;
    virtual void SetAnimationTargetEntityPrimaryIndex(int index) = 0;

    virtual bool AnimationIsInstantAnimation() const = 0;
    virtual void SetAnimationIsInstantAnimation(bool isInstant) = 0;
    virtual bool AnimationIsSkipAnimation() const = 0;
    virtual void SetAnimationIsSkipAnimation(bool isSkip) = 0;
    virtual bool AnimationIsDither() const = 0;
    virtual void SetAnimationIsDither(bool isDither) = 0;
    virtual bool ShowEditorSpecialMotionList() const = 0;
    virtual void SetShowEditorSpecialMotionList(bool isShown) = 0;
};

class BaseCommandClip : public BaseCommandCharacter, public ICommandCharaAnimation {
    HOST_TYPE(BaseCommandClip, BaseCommandCharacter, HOST_FIELD(MotionName), HOST_FIELD(MotionType),
              HOST_FIELD(IsInstantAnimation), HOST_FIELD(IsSkipAnimation), HOST_FIELD(IsDither))

public:
    MotionConst::MotionType AnimationMotionType() const final { return MotionType; }
    void SetAnimationMotionType(MotionConst::MotionType type) final { MotionType = type; }
    const std::string& AnimationMotionName() const final { return MotionName; }
    void SetAnimationMotionName(std::string name) final { MotionName = std::move(name); }
    int AnimationTargetEntityPrimaryIndex() const override { return GetFirstTarget().PrimaryIndex; }
    void SetAnimationTargetEntityPrimaryIndex(int index) override;
    bool AnimationIsInstantAnimation() const final { return IsInstantAnimation; }
    void SetAnimationIsInstantAnimation(bool isInstant) final { IsInstantAnimation = isInstant; }
    bool AnimationIsSkipAnimation() const final { return IsSkipAnimation; }
    void SetAnimationIsSkipAnimation(bool isSkip) final { IsSkipAnimation = isSkip; }
    bool AnimationIsDither() const final { return IsDither; }
    void SetAnimationIsDither(bool isDither) final { IsDither = isDither; }

    /// Preloads a clip with the reader's sequence, from the motions of the character with this index or the shared
    /// ones.
    static void PreloadClip(SequenceReader& reader, int characterIndex, MotionConst::MotionType type,
                            const std::string& name);

    std::string MotionName;
    MotionConst::MotionType MotionType = MotionConst::MotionType::Motion;
    bool IsInstantAnimation = false;  // switches without a cross-fade
    bool IsSkipAnimation = false;     // jumps to the end of the motion
    bool IsDither = false;            // the entity fades out for the switch

protected:
    /// Preloads the clip for every target of the type `Character`.
    void InternalOnSequenceLoadedEntity(SequenceReader& reader) override;
};

}  // namespace Fennic::Velin
