// A hand or an arrow that shows the player what to touch: it makes one gesture again and again until it is hidden, or shows
// another. Its node's place is that of its tip. Places are those of the world; on the board and beside it they are the same.
#pragma once

#include "core/game.h"
#include "engine/base/Rect.h"
#include "engine/scene/SceneNode.h"

namespace game {

class HintPointer : public Scriptlet {
public:
    Ref<SceneNode> picture; // below the node, which mirrors or turns what lies between

    void showClick(Vec3 place) { run({place}, runClickAnim(place)); }
    void showDrag(Vec3 from, Vec3 to) { run({from, to}, runDragAnim(from, to)); }
    void showClicks(std::vector<Vec3> places) { run(places, runClicksAnim(places)); } // one after the other
    void hide();
    bool isShown() const { return isShown_; }
    std::vector<Rect> covered() const; // where it rests during its gesture, in the world

    static void describe(Describe<HintPointer>&);

protected:
    // Each goes on for ever. The first step places the pointer.
    virtual Steplet runClickAnim(Vec3 place) = 0;
    virtual Steplet runDragAnim(Vec3 from, Vec3 to) = 0;
    virtual Steplet runClicksAnim(std::vector<Vec3> places) = 0;
    void run(std::vector<Vec3> places, Steplet gesture);
    virtual void onHide() {}

private:
    Steplet gesture_;
    std::vector<Vec3> places_;
    bool isShown_ = false;
};

}
