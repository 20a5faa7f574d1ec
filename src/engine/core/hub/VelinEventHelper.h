// Filters for streams, which let items pass only while the player sees a certain layer:
//
//     VelinEventHelper::WhereViewInGame(m_pressed).Subscribe([this] { Open(); }).AddTo(this);
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/hub/VelinManager.h"
#include "host/streams/Stream.h"

namespace Fennic::Velin::VelinEventHelper {

/// Whether `layer` is shown now. The second is true only when no transition is running.
bool IsViewed(SystemSceneLayerType layer);
bool IsViewedCompletely(SystemSceneLayerType layer);

/// Returns a stream with the items of `source`. It is empty if the engine is already disposed of at this call.
template <class T>
Host::Observable<T> TakeWhileVelin(const Host::Observable<T>& source) {
    return source.TakeUntil(VelinManager::DisposeRequestedAsObservable());
}

// ---- The items that come while a layer is shown ----

template <class T>
Host::Observable<T> WhereViewInGame(const Host::Observable<T>& source) {
    return source.Where([] { return IsViewed(SystemSceneLayerType::InGame); });
}
template <class T>
Host::Observable<T> WhereViewInMenu(const Host::Observable<T>& source) {
    return source.Where([] { return IsViewed(SystemSceneLayerType::InMenu); });
}
template <class T>
Host::Observable<T> WhereViewInDezuzad(const Host::Observable<T>& source) {
    return source.Where([] { return IsViewed(SystemSceneLayerType::InDezuzad); });
}

// ---- The same, but not during transitions ----

template <class T>
Host::Observable<T> WhereViewInGameCompletely(const Host::Observable<T>& source) {
    return source.Where([] { return IsViewedCompletely(SystemSceneLayerType::InGame); });
}
template <class T>
Host::Observable<T> WhereViewInMenuCompletely(const Host::Observable<T>& source) {
    return source.Where([] { return IsViewedCompletely(SystemSceneLayerType::InMenu); });
}
template <class T>
Host::Observable<T> WhereViewInDezuzadCompletely(const Host::Observable<T>& source) {
    return source.Where([] { return IsViewedCompletely(SystemSceneLayerType::InDezuzad); });
}

}  // namespace Fennic::Velin::VelinEventHelper
