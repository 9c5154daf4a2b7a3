// A hand or an arrow that shows the player what to touch: it makes one gesture again and again until it is hidden, or shows
// another. Places are those of the world; on the board and beside it they are the same.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class HintPointer : public Scriptlet {
public:
    void showClick(Vec3 place) { run(runClickAnim(place)); }
    void showDrag(Vec3 from, Vec3 to) { run(runDragAnim(from, to)); }
    void showClicks(std::vector<Vec3> places) {
        run(runClicksAnim(std::move(places)));
    } // one after the other
    void hide();
    bool isShown() const { return isShown_; }

    static void describe(Describe<HintPointer>&);

protected:
    // Each goes on for ever. The first step places the pointer.
    virtual Steplet runClickAnim(Vec3 place) = 0;
    virtual Steplet runDragAnim(Vec3 from, Vec3 to) = 0;
    virtual Steplet runClicksAnim(std::vector<Vec3> places) = 0;
    virtual void setShown(bool isShown) { node()->setActive(isShown); }

private:
    void run(Steplet gesture);

    Steplet gesture_;
    bool isShown_ = false;
};

}
