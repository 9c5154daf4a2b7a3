// A decoration that the player can put somewhere else: a long press picks it up, it follows the finger from tile to tile,
// green where it fits and red where it doesn't, until the player confirms the place or takes the move back. One at a time.
//
// The new place is stored beside its state. When something else stands there later, it goes to the nearest free one.
#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "lobby/objects/IsoStaticObject.h"

namespace game {

class IsoMovableObject : public IsoStaticObject {
public:
    float pickUpDelay = 0.3f; // seconds of rest; a shorter press drags the island

    bool isMove() const { return moving_ == this; }
    void moveObject();
    void onButtonYes();
    void onButtonNo();

    void onHold() override;
    void onFieldReady() override;
    void followStoredData() override;
    void onFrame() override;
    void onDestroy() override;
    JSONNode getSaveData() const override;
    static void describe(Describe<IsoMovableObject>&);

private:
    bool fits() const;
    void drag();
    void showFit();
    void buttonClick();
    Vec3 storedPlace() const;
    void putAt(Vec3 place); // who sits there gets up
    void goTo(Vec3 place);
    void makeWay();                                                              // for what stands there now
    void onOtherChanged(StateOfISO*, StateOfISO*, Ref<AbstractIsoStaticObject>); // it may take more tiles
    void letSittersRise();
    void sendOthersAside(); // from where it stands now

    static inline const IsoMovableObject* moving_ = nullptr;

    Vec3 home_, oldPosition_; // where it stood first, and when the move began
    Vec2 grip_;               // from the finger to its position, in tiles
    bool isDragged_ = false;
    Ref<SpriteRenderer> footprint_;
    Lock camera_;
    std::vector<Lock> locks_; // of all that has to wait for the end of the move
};

}
