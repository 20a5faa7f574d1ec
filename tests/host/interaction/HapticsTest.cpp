/*
 * Checks which vibrations a hand feels as it touches, takes, releases, leaves and loses a thing.
 * Each kind of event has its own strength, so the amplitudes in the headset's log tell which
 * events were felt and whether the hand or the thing supplied them.
 */
#include "host/interaction/Haptics.h"

#include "InteractionFixture.h"

namespace Host {
namespace {

class Deaf : public Interactable {
    HOST_TYPE(Deaf, Interactable)

public:
    bool CanHaptics(HapticsType, HapticsTiming, const Ref<ControllerInteractor>&) const override { return false; }
};

class Haptics : public InteractionTest {
protected:
    Haptics() {
        world.Know<Deaf>();
        hand = MakeHand();
        // Each kind has a switch, a strength and a duration. The strengths 0.1 to 0.3 belong to
        // touching, leaving and losing, 0.4 to 0.6 to taking, letting go and a cancelled hold.
        FieldOf<HapticsInfo>(hand, "m_haptics") = {true, 0.1f, 1, true, 0.2f, 1, true, 0.3f, 1,
                                                   true, 0.4f, 1, true, 0.5f, 1, true, 0.6f, 1};
        Frames();
    }

    /// What the hand felt since the last call and in the next frame.
    std::string Felt() {
        Frames();
        std::string felt;
        // Reading goes on where the last call stopped, so no entry is reported twice.
        for (; m_read < headset.VibrationLog().size(); ++m_read) {
            felt += fmt::format("{:.1f} ", headset.VibrationLog()[m_read].amplitude);
        }
        return felt;
    }

    /// Touches a thing, takes it, lets it go, leaves it, touches it and loses it.
    template <class T = Interactable>
    std::string Feel(const std::optional<HapticsInfo>& haptics) {
        const Ref<T> thing = Make<T>("thing");
        // An empty argument leaves the thing without haptics of its own.
        FieldOf<bool>(thing, "m_isOverrideHaptics") = haptics.has_value();
        FieldOf<HapticsInfo>(thing, "m_haptics") = haptics.value_or(HapticsInfo());
        Move(hand, {});
        std::string felt = Felt();
        Close();
        felt += Felt();
        Open();
        felt += Felt();
        Move(hand, Away);
        felt += Felt();
        Move(hand, {});
        felt += Felt();
        // Disabling the thing under the hand cancels the touch, which is felt as 0.3 and not as
        // the 0.2 of leaving.
        thing->SetEnabled(false);
        return felt + Felt();
    }

    Ref<TouchInteractor> hand;

private:
    std::size_t m_read = 0;
};

TEST_F(Haptics, AreThoseOfTheHandUnlessTheThingHasItsOwn) {
    EXPECT_EQ(Feel({}), "0.1 0.4 0.5 0.2 0.1 0.3 ");
    EXPECT_EQ(Feel<Deaf>({}), "");
    EXPECT_EQ(Feel(HapticsInfo{.m_HapticOverrideSelectEnter = true}), "0.1 0.5 0.2 0.1 0.3 ") << "silent by -1 s";
    // Only the kind that is switched on replaces the hand's: 0.3 becomes 0.9 and the rest stays.
    EXPECT_EQ(Feel(HapticsInfo{.m_HapticOverrideHoverCancel = true,
                               .m_HapticHoverCancelIntensity = 0.9f,
                               .m_HapticHoverCancelDuration = 1}),
              "0.1 0.4 0.5 0.2 0.1 0.9 ");
}

TEST_F(Haptics, GoNowhereWithoutAController) {
    EXPECT_TRUE(hand->SendHapticImpulse(1, 1));
    hand->SetController(nullptr);
    EXPECT_FALSE(hand->SendHapticImpulse(1, 1));
}

}  // namespace
}  // namespace Host
