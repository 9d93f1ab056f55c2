/*
 * Makes each direct child with a mesh breakable: it gets a component with the common material and
 * particle templates, and below it a trigger box that points back to that component. This happens
 * in every frame in which SetCrash is set.
 */
#include "game/spare/setCrashBuild.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/objects/Layers.h"
#include "engine/physics/BoxCollider.h"
#include "game/world/crash/CrashTriggerCollision.h"
#include "game/world/crash/CrashableMaterialReplace.h"

SCENE_CLASS(setCrashBuild, Component, crashMaterialSet, particleTemplatesSet, SetCrash)

void setCrashBuild::EachFrame() {
    if (!SetCrash) return;
    for (const auto& child : object.Children()) MakeBreakable(child);
}

void setCrashBuild::MakeBreakable(const Ref<SceneObject>& child) const {
    const auto renderer = child->Get<MeshRenderer>();
    // The box below takes its size from the mesh, so a child without one is passed over.
    if (!renderer || !renderer->mesh) return;

    const auto crashable = child->Add<CrashableMaterialReplace>();
    crashable->crashMaterial = crashMaterialSet;
    crashable->particleTemplates = particleTemplatesSet;
    crashable->effectPoint = SceneObject::Create("effect_point", child);

    // A separate object lets the trigger have its own layer while the visible child keeps its
    // layer.
    const auto trigger = SceneObject::Create("trigger", child);
    trigger->layer = Layers::Named("Sensor");  // which only vehicles enter
    const auto box = trigger->Add<BoxCollider>();
    box->trigger = true;
    box->centre = renderer->mesh->Bounds().Centre();
    box->size = renderer->mesh->Bounds().Size();
    trigger->Add<CrashTriggerCollision>()->crashableObjects = {crashable};
}
