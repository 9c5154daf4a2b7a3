/*
 * A thing's place is simply the position of its isoObject(), and moves, stored data and other
 * things all change it there. A hold leads through onHold() to moveObject(), which takes the locks
 * and starts a drag; onFrame() then sets the position under the finger, and both buttons end in
 * buttonClick(), which gives everything back and asks for a save if the place is new. Outside a
 * move, makeWay() looks for another tile whenever something else changes or stored data arrive.
 * The static moving_ is shared by all instances and decides which of these paths may run.
 */
#include "lobby/select/IsoMovableObject.h"

#include "app/panel/UIPanelItemsController.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/draw/Colliders.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "lobby/camera/CameraController.h"
#include "lobby/characters/IIslandIdleManager.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoSaveManager.h"
#include "lobby/objects/IsoSpots.h"
#include "lobby/objects/ObjectClicker.h"
#include "lobby/save/IsoModelUserData.h"
#include "lobby/select/MoveButtons.h"

namespace game {

DESCRIBE(IsoMovableObject) {
    d.base<IsoStaticObject>();
    d.field("pickUpDelay", &IsoMovableObject::pickUpDelay);
}

// home_ has to be read before goTo() moves the thing, because it is the fallback for a place that
// isn't stored and the mark by which getSaveData() knows that nothing needs storing.
void IsoMovableObject::onFieldReady() {
    home_ = isoObject()->position();
    goTo(storedPlace());
    for (auto& [name, object] : S::di<IsoFieldController>()->objects())
        if (auto thing = object.as<AbstractIsoStaticObject>(); thing && thing != this)
            listen(thing->onStateChanged, {this, &IsoMovableObject::onOtherChanged});
    startSteplet([](IsoMovableObject& thing) -> Steplet {
        co_yield nullptr; // all others have gone to their places, too
        if (!thing.isMove()) thing.makeWay();
    }(*this));
}

// Only x and y are stored; the height is taken from home_. Without a model, its user data or
// coordinates in them, the result is home_.
Vec3 IsoMovableObject::storedPlace() const {
    auto stored = model() && model()->isoUserData() ? model()->isoUserData()->coordinates() : std::nullopt;
    return stored ? Vec3(stored->x, stored->y, home_.z) : home_;
}

void IsoMovableObject::putAt(Vec3 place) {
    // During a drag this is called each frame, mostly with the same tile, so an unchanged place
    // must cost nothing. The sitters are asked to rise before the position changes, because their
    // seats are found from where the thing stands now.
    if (place == isoObject()->position()) return;
    letSittersRise();
    isoObject()->setPosition(place);
}

// Also who is on the way to a seat.
void IsoMovableObject::letSittersRise() {
    auto idles = S::di<IIslandIdleManager>();
    auto spots = node()->get<IsoSpots>();
    if (!idles || !spots) return;
    // A spot of this thing is an offset from its position, while a person's seat is a place in the
    // field. With the thing at (10, 4), an offset of (1, 0) matches a seat at (11, 4); the 0.1
    // allows for rounding.
    auto isHere = [&](const IsoSpots::Spot& seat) {
        return std::ranges::any_of(spots->seats, [&](const IsoSpots::Spot& own) {
            return distance(own.place + isoPosition(), seat.place) < 0.1f;
        });
    };
    for (auto& person : S::di<IsoFieldController>()->isoAlives())
        if (person && person->seat() && isHere(*person->seat())) idles->interrupt(person->name, {});
}

void IsoMovableObject::sendOthersAside() {
    auto idles = S::di<IIslandIdleManager>();
    Rect place(isoPosition(), isoObject()->size.xy());
    for (auto& person : S::di<IsoFieldController>()->isoAlives())
        if (idles && person && person->isCharacterEnabled() && place.contains(person->isoPosition()))
            idles->interrupt(person->name, {person.get(), &IsoAlive::stepAside});
}

void IsoMovableObject::goTo(Vec3 place) {
    if (place == isoObject()->position()) return;
    putAt(place);
    S::di<IsoFieldController>()->placeIsoObject(*this);
}

// Only what the player has moved: what stands where it always stood is right there.
void IsoMovableObject::makeWay() {
    Vec3 place = isoObject()->position();
    // A thing at home stays there even if it doesn't fit. The sitters have to rise before the
    // search, since the search itself changes the position.
    if (place == home_ || fits()) return;
    letSittersRise();
    auto field = S::di<IsoFieldController>();
    auto isTaken = [&](TileLight tile) {
        return std::ranges::any_of(field->isoAlives(), [&](const Ref<IsoAlive>& person) {
            return person && person->isCharacterEnabled() && person->getTile() == tile;
        });
    };
    // fits() reads the current position, so each candidate is tried by really putting the thing
    // there. After a success it already stands on the accepted tile; after a failure it would be
    // left on the last one tried, which is why it then goes home.
    auto willDo = [&](TileLight tile) {
        isoObject()->setPosition({float(tile.x), float(tile.y), place.z});
        return fits() && !isTaken(tile);
    };
    if (!field->tiles().findNearest(place.xy(), willDo)) isoObject()->setPosition(home_);
    field->placeIsoObject(*this);
    S::di<IsoSaveManager>()->requestObjectSaving(this, true);
}

void IsoMovableObject::onOtherChanged(StateOfISO*, StateOfISO*, Ref<AbstractIsoStaticObject>) {
    if (!isMove()) makeWay();
}

// Who is moving it decides, but may take the move back.
void IsoMovableObject::followStoredData() {
    IsoStaticObject::followStoredData();
    if (isMove()) {
        // The move goes on undisturbed, but its way back now leads to the newly stored place.
        oldPosition_ = storedPlace();
        return;
    }
    goTo(storedPlace());
    makeWay();
}

JSONNode IsoMovableObject::getSaveData() const {
    JSONNode data = IsoStaticObject::getSaveData();
    // A save during a move writes the place from before it, as the new one isn't confirmed yet. At
    // home no coordinates are written, which storedPlace() reads as home_ again. With home at (12,
    // 7) and the thing at (15, 7), x is "15" and y is "7".
    Vec3 place = isMove() ? oldPosition_ : isoObject()->position();
    if (place != home_) {
        data[IsoModelUserData::Keys::x] = Text::toText(int(place.x));
        data[IsoModelUserData::Keys::y] = Text::toText(int(place.y));
    }
    return data;
}

void IsoMovableObject::onHold() {
    auto clicker = S::di<ObjectClicker>(); // absent while the island is being left
    if (clicker && clicker->pressedFor() >= pickUpDelay) moveObject();
}

void IsoMovableObject::moveObject() {
    if (moving_) return;
    moving_ = this;
    // This is what the No button returns to and what is saved meanwhile, so it is kept before the
    // first drag can change the position.
    oldPosition_ = isoObject()->position();
    locks_.push_back(S::di<ObjectClicker>()->lock());
    locks_.push_back(ILobbyCycleController::holdLobby());
    if (auto idles = S::di<IIslandIdleManager>()) locks_.push_back(idles->stopIdleManager());
    letSittersRise();
    if (auto panel = D::i<UIPanelItemsController>()) locks_.push_back(panel->keepAway());
    if (auto buttons = S::di<MoveButtons>())
        buttons->show({this, &IsoMovableObject::onButtonYes}, {this, &IsoMovableObject::onButtonNo});
    Vec3 size = isoObject()->size;
    // The picture is chosen by the whole tiles of the size: 2 by 3 loads
    // "island/props/footprint_2x3". It is a child of the thing and so follows it without further
    // work.
    auto picture = Assets::load<Sprite>("island/props/footprint_" + Text::toText(int(size.x)) + "x" +
                                        Text::toText(int(size.y)));
    footprint_ = SceneNode::create("Footprint", node())->add<SpriteRenderer>();
    footprint_->sprite = picture;
    footprint_->node()->setLocalPosition(
        Vec3(Scenes::find<IsoWorld>()->toScreen({size.x / 2, size.y / 2, 0}), 0.01f));
    showFit();
    drag();
}

void IsoMovableObject::drag() {
    isDragged_ = true;
    camera_ = S::di<CameraController>()->forbidCameraControl();
    // The grip keeps the thing from jumping under the finger. At (10, 4), touched at (10.6, 4.3),
    // it is (-0.6, -0.3); when the finger reaches (12.7, 4.4), the sum is (12.1, 4.1) and the
    // thing goes to (12, 4).
    grip_ = isoObject()->position().xy() - Scenes::find<IsoWorld>()->pointer().xy();
}

// Nothing stands there, and no fog lies over it.
bool IsoMovableObject::fits() const {
    auto iso = isoObject();
    auto& tiles = S::di<IsoFieldController>()->tiles();
    TileLight tile = FieldTiles::tileAt(iso->position().xy());
    if (!tiles.isFree(tile, *iso) || tiles.closesWay(tile, *iso)) return false;
    Vec2 middle = Scenes::find<IsoWorld>()->toScreen(iso->position() + Vec3(iso->size.xy() / 2, 0));
    // What lies over the middle of the footprint must belong to field objects; a single other
    // collider refuses the place. No collider at all is accepted.
    return std::ranges::all_of(Colliders::at(middle), [](auto& hit) {
        return bool(hit->node()->template get<BaseIsoFieldObject>());
    });
}

void IsoMovableObject::showFit() {
    Colour colour = fits() ? Colour(0.62f, 1, 0.55f) : Colour(1, 0.5f, 0.45f);
    if (auto* state = currentState(); state && state->view) state->view->setColor(colour);
    footprint_->colour = colour;
}

void IsoMovableObject::onFrame() {
    if (!isMove()) return;
    auto& touches = Input::touches();
    // After the finger was lifted, a new touch on the thing takes it up again. Touches that begin
    // on the UI are left out, so that pressing a button doesn't start a drag.
    if (!isDragged_ && Input::wentDown() && !touches.empty() && !touches[0].onUi) {
        Vec2 point = S::di<CameraController>()->playerCamera()->screenToWorld(Input::pointer()).xy();
        auto hits = Colliders::at(point);
        if (std::ranges::any_of(hits, [this](auto& hit) { return hit->node() == node(); })) drag();
    }
    if (!isDragged_) return;
    Vec2 place = Scenes::find<IsoWorld>()->pointer().xy() + grip_;
    putAt({float(roundEven(place.x)), float(roundEven(place.y)), oldPosition_.z});
    showFit();
    // Lifting the finger ends only the drag and gives the camera back; the move itself stays open
    // until a button is pressed.
    if (Input::isDown()) return;
    isDragged_ = false;
    camera_.release();
}

void IsoMovableObject::onButtonYes() {
    // On a place that doesn't fit the press is ignored and the move goes on.
    if (fits()) buttonClick();
}

void IsoMovableObject::onButtonNo() {
    putAt(oldPosition_);
    buttonClick();
}

void IsoMovableObject::buttonClick() {
    // This must come before the save is requested, because getSaveData() writes oldPosition_ as
    // long as isMove() is true.
    moving_ = nullptr;
    isDragged_ = false;
    camera_.release();
    locks_.clear();
    if (auto buttons = S::di<MoveButtons>()) buttons->hide();
    destroy(footprint_->node());
    if (auto* state = currentState(); state && state->view) state->view->setColor({1, 1, 1});
    // putAt() has changed only the position so far, so the field is told here, after either
    // button. A thing that is back at its old place needs no save and sends nobody aside.
    S::di<IsoFieldController>()->placeIsoObject(*this);
    if (isoObject()->position() == oldPosition_) return;
    sendOthersAside();
    S::di<IsoSaveManager>()->requestObjectSaving(this, true);
}

void IsoMovableObject::onDestroy() {
    // The pointer is shared and outlives the thing; left as it was, it would keep every other one
    // from being picked up.
    if (isMove()) moving_ = nullptr;
}

}
