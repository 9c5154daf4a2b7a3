// A bubble over the board: a hint, a lesson, a word of praise. BlobController shows it. What stands on its node follows its
// events: how it comes and goes, its words, a hand that points.
//
//   display() … hide() … destroySelf()      the factory that has made it clears it away then
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class Blob : public Scriptlet {
public:
    bool hideAfterShow = false;   // it goes by itself
    bool destroyAfterHide = true; // else it is hidden only and may come again

    Event<Ref<Blob>> beginDisplayEvent, finishDisplayEvent, destroyedEvent;

    virtual void display();
    virtual void hide();
    virtual void close(); // at once, or as soon as it has fully come
    virtual void destroySelf();
    virtual void onBlobShown(); // what brings it in is through

    static void describe(Describe<Blob>&);

private:
    bool isShown_ = false, mustDie_ = false, isOver_ = false;
};

}
