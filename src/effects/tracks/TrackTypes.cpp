/*
 * Makes the tracks and their clips known to the host's type registry. A track gives the type of
 * its clips only as a string, in ContentType, so both are added here.
 */
#include "effects/tracks/TrackTypes.h"

#include "effects/tracks/CreditTextControllTrack.h"
#include "effects/tracks/FadeObjectTrack.h"
#include "effects/tracks/MaterialControlTrack.h"
#include "effects/tracks/MaterialTracks.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic {

void RegisterTrackTypes(Host::TypeRegistry& types) {
    using namespace MaterialTracks;
    using namespace Velin::Timeline::MaterialControl;
    types.Add<RendererTrack, RendererClip, MaterialTrack, MaterialClip>();
    types.Add<FadeObjectTrack, FadeObjectClip, MaterialControlTrack, MaterialControlClip>();
    types.Add<Velin::CreditTextControllTrack, Velin::CreditTextControllClip, Velin::CreditTextControllPlayable>();
}

}  // namespace Fennic
