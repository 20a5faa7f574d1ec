/*
 * Turns the name of a game scene into the name of the scene with its sounds, using two fixed
 * tables. Variants first leads a variant back to the place whose sounds it shares, and
 * ScenesWithSounds then decides whether that place has sounds at all. Both are searched from the
 * front and compare whole names, so their order has no meaning. The sizes are written out and have
 * to grow with each new entry. ChangeSoundScene takes an empty result as a sign to leave the
 * loaded sounds alone.
 */
#include "sound/game/SoundScenes.h"

#include <algorithm>
#include <array>

namespace FNSound {
namespace {

/// Fixed for all stories. This one has only some of these places.
constexpr std::array<std::string_view, 56> ScenesWithSounds{"AdvClosedFieldLapMonitorAreaClose",
                                                            "AdvClosedFieldLapMonitorAreaNormal",
                                                            "AdvClosedFieldPassageway",
                                                            "AdvDoctorHouseBasement",
                                                            "AdvDoctorHouseHall",
                                                            "AdvDoctorHouseHallDream",
                                                            "AdvDoctorHouseHallNight",
                                                            "AdvDoctorHouseLabo",
                                                            "AdvDoctorHouseMeetingRoom",
                                                            "AdvDoctorHousePrivateRoom",
                                                            "AdvGondola",
                                                            "AdvGondolaNight",
                                                            "AdvGondolaStation",
                                                            "AdvGondolaStationDream",
                                                            "AdvRurHouse",
                                                            "AdvRurHouseBroken",
                                                            "AdvRurHouseInside",
                                                            "AdvHomeRurRoomDay",
                                                            "AdvHomeLivingDay",
                                                            "AdvHomeLivingNight",
                                                            "AdvHomeLobby",
                                                            "AdvHomeLobbyAR",
                                                            "AdvHomeDadeRoomDay",
                                                            "AdvHomeNoelRoomDay",
                                                            "AdvHomePassage",
                                                            "AdvHomePassageAR",
                                                            "AdvHotelGuestRoomFloor",
                                                            "AdvHotelGuestRoomFloorDream",
                                                            "AdvHotelLobby",
                                                            "AdvHotelLobbyDream",
                                                            "AdvHotelLounge",
                                                            "AdvHotelLoungeDream",
                                                            "AdvHotelLoungeNight",
                                                            "AdvHuge_door",
                                                            "AdvManagementStationAR",
                                                            "AdvManagementStationDay",
                                                            "AdvManagementStationInterrogationRoom",
                                                            "AdvManagementStationInterrogationRoomAR",
                                                            "AdvManagementStationLobbyFloor",
                                                            "AdvManagementStationLobbyFloorBreak",
                                                            "AdvManagementStationLobbyFloorDream",
                                                            "AdvManagementStationMedicalOffice",
                                                            "AdvManagementStationMedicalOfficeAR",
                                                            "AdvManagementStationNight",
                                                            "AdvManagementStationNightAttacked",
                                                            "AdvMemoryRoom",
                                                            "AdvPortArea",
                                                            "AdvPortAreaDream",
                                                            "AdvTownBreak",
                                                            "AdvTownBreak_final00",
                                                            "AdvTownCentralSquare",
                                                            "AdvTownDay",
                                                            "AdvTownDream",
                                                            "AdvTownNight",
                                                            "AdvTownSunset",
                                                            "TrialHearingOffice"};

/// Variants of a place share its sounds.
constexpr std::array<std::pair<std::string_view, std::string_view>, 11> Variants{
    {{"AdvDoctorHouseBasementReproduction", "AdvDoctorHouseBasement"},
     {"AdvDoctorHouseHallReproduction", "AdvDoctorHouseHall"},
     {"AdvDoctorHouseLabo_MD_AlbertStick", "AdvDoctorHouseLabo"},
     {"AdvDoctorHouseLabo_MD_CrystalD", "AdvDoctorHouseLabo"},
     {"AdvDoctorHouseLaboReproduction", "AdvDoctorHouseLabo"},
     {"AdvDoctorHousePrivateRoomBreak", "AdvDoctorHousePrivateRoom"},
     {"AdvDoctorHousePrivateRoomReproduction", "AdvDoctorHousePrivateRoom"},
     {"AdvHomeLivingDayBroken", "AdvHomeLivingDay"},
     {"AdvManagementStationLobbyFloorNight", "AdvManagementStationLobbyFloor"},
     {"AdvManagementStationLobbyFloorSunset", "AdvManagementStationLobbyFloor"},
     {"AdvTownBreak_final01", "AdvTownBreak_final00"}}};

}  // namespace

// "AdvTownBreak_final01" is a variant, becomes "AdvTownBreak_final00", is found among the places
// and gives "AdvTownBreak_final00_sound". "AdvTownSunset" is no variant, is looked up under its
// own name and gives "AdvTownSunset_sound". A name in neither table gives an empty string.
std::string SoundSceneOf(std::string_view gameScene) {
    // The projection compares the first name of each pair. A longer name is not matched by its
    // beginning: "AdvHomeLivingDayBroken" gets the sounds of "AdvHomeLivingDay" only because it
    // has a row of its own, and a new variant needs one too.
    const auto* const variant =
        std::ranges::find(Variants, gameScene, &std::pair<std::string_view, std::string_view>::first);
    // The replacement happens once, so the second name of a row must be a listed place and not
    // another variant. The view points into the caller's text or into a literal, and both last
    // until the result is built.
    const std::string_view place = variant == Variants.end() ? gameScene : variant->second;
    // The list is checked after the replacement, so a variant needs no entry there, but its place
    // does. The suffix is added to the place and not to the name passed in, which is how several
    // variants arrive at one sound scene. The result is a string of its own and does not depend on
    // the caller's text.
    return std::ranges::find(ScenesWithSounds, place) == ScenesWithSounds.end() ? "" : std::string(place) + "_sound";
}

}  // namespace FNSound
