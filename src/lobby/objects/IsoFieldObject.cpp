#include "lobby/objects/IsoFieldObject.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IUserProfileController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/draw/IsoWorld.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoSaveManager.h"
#include "lobby/save/IsoModelUserData.h"

namespace game {

DESCRIBE_ENUM(FgBehaviour, Steady, DisableInChosen, EnableInChosen);

DESCRIBE(IsoFieldObject) {
    d.base<IsoIdleObject>();
    d.field("name", &IsoFieldObject::name);
    d.field("fgBehaviour", &IsoFieldObject::fgBehaviour);
    d.field("focusGroups", &IsoFieldObject::focusGroups);
    d.field("barkBlobPosRight", &IsoFieldObject::barkBlobPosRight);
    d.field("barkBlobPosLeft", &IsoFieldObject::barkBlobPosLeft);
    d.field("buildingObjectPos", &IsoFieldObject::buildingObjectPos);
    d.field("focusTransform", &IsoFieldObject::focusPoint);
    d.field("dependsObjects", &IsoFieldObject::dependsObjects);
}

void IsoFieldObject::onCreate() {
    if (name.empty()) name = node()->name;
    if (!isForThisPlayer()) return destroy(node());
    if (auto field = S::di<IsoFieldController>()) field->registerIsoObj(this);
}

bool IsoFieldObject::isForThisPlayer() const {
    if (fgBehaviour == FgBehaviour::Steady) return true;
    auto profile = D::i<IUserProfileController>();
    auto group = profile ? Text::parse<int>(profile->focusGroupId()) : std::nullopt;
    bool isChosen = group && std::ranges::find(focusGroups, *group) != focusGroups.end();
    return isChosen == (fgBehaviour == FgBehaviour::EnableInChosen);
}

UDModifications IsoFieldObject::createSaveModifications() const {
    auto userData = model_ ? model_->isoUserData() : nullptr;
    if (!userData) {
        DebugConsole::log(Text::format("IsoFieldObject::CreateSaveModifications {0} is null :: {1}",
                                       model_ ? "userdata" : "model", name),
                          LogType::Error);
        return {};
    }
    auto modification = userData->createModification(getSaveData().toString());
    return modification ? UDModifications{modification} : UDModifications();
}

JSONNode IsoFieldObject::getSaveData() const { return JSONClass(); }

void IsoFieldObject::hideDependsObjects() {
    for (auto& other : dependsObjects)
        if (other) other->hide();
}

void IsoFieldObject::showDependsObjects() {
    for (auto& other : dependsObjects)
        if (other) other->show(true);
}

void IsoFieldObject::doActionMove(int x, int y, const std::string&, float time, float) {
    auto world = Scenes::find<IsoWorld>();
    auto iso = isoObject();
    if (!world || !iso) return onCompleteAction();
    Vec3 to(float(x), float(y), iso->position().z);
    Tween::moveXY(node(), world->toScreen(to), time).onComplete({this, [this, to] {
                                                                     isoObject()->setPosition(to);
                                                                     onCompleteAction();
                                                                 }});
}

void IsoFieldObject::doActionTeleportOnTile(int x, int y, float) {
    if (auto iso = isoObject()) iso->setPosition({float(x), float(y), iso->position().z});
    onCompleteAction();
}

// Where somebody stands now goes with the next save.
void IsoFieldObject::onCompleteAction() {
    actionComplete.raise(this);
    if (auto saves = S::di<IsoSaveManager>()) saves->requestObjectSaving(this, false);
}

float IsoFieldObject::isoDistanceTo(Vec2 iso) const {
    Vec2 way = isoPosition() - iso;
    return std::abs(way.x) + std::abs(way.y);
}

Vec2 IsoFieldObject::isoPosition() const {
    if (auto iso = isoObject()) return iso->position().xy();
    auto world = Scenes::find<IsoWorld>();
    return world ? world->toIso(node()->position().xy()).xy() : Vec2();
}

}
