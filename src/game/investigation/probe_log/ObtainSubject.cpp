/*
 * Turns on the save switches by which the player owns a subject, those of its ancestors and that
 * of its diagram. FindDiagram looks the diagram up by id through the examine controller, so the
 * manager must exist before either function is called.
 */
#include "game/investigation/probe_log/ObtainSubject.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/state/VelinStateController.h"

namespace Fennic::Solvane::ProbeLog {

using Velin::VelinManager;

Velin::DataDiagram::Row FindDiagram(std::string_view id) {
    return FindRow(VelinManager::Interaction()->Examine()->Diagram(),
                   [id](const auto& diagram) { return diagram.Id == id; });
}

bool ObtainSubject(const Velin::DataSubjectRow& subject) {
    const auto obtain = [](int fileSwitch) { VelinManager::States()->SetFileSwitch(fileSwitch, true); };
    obtain(subject.ObtainSaveIndex);
    for (const auto& ancestor : Velin::DataSubject::GetAncestors(subject)) {
        obtain(ancestor->ObtainSaveIndex);
    }
    // The subject and its ancestors are already switched on here, and stay so when the diagram is
    // missing and the result is false.
    const auto diagram = FindDiagram(subject.DiagramId);
    if (diagram) {
        obtain(diagram->SaveIndex);
    }
    return diagram != nullptr;
}

}  // namespace Fennic::Solvane::ProbeLog
