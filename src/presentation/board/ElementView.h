// What the pictures of blocks and of layers of the ground share: the sprite shows how many lives are left, the animator
// moves it. When its element dies, the picture stays where it was, says farewell or flies to its goal, and goes back to
// its pool.
//
// The animator moves this node, with the stock controller "block" or one that knows some of the same triggers. The first
// child is what is seen; whoever shows something else with the element moves that.
#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "level/views/AbstractBlockView.h"
#include "level/views/AbstractCellView.h"
#include "presentation/looks/ElementLooks.h"
#include "ui/sound/ElementSounds.h"

namespace game {

template<class View> class ElementView : public View { // View: what the board knows of it
public:
    const ElementLook& look() const { return *look_; }
    const Ref<SpriteRenderer>& picture() const { return picture_; }
    void play(const char* trigger); // "damage", "generated", "idle1" …

    bool isAlternativeDeath = false; // it flies to its goal

    // For the animator.
    void giveBack();
    virtual void fly();

    void onCreate() override;

protected:
    void show(const std::string& view, int lives);
    void showLives(int lives);
    void place(Vec2 offset, Vec2 scale); // what is seen
    // The picture's shape in white, over it or, when it is larger, as a rim around it. The next one takes its place.
    Ref<SpriteRenderer> showWhite(float size);
    void die(bool withAnimation); // its element is gone
    void leave();                 // for its goal
    // What the view's template names in its ElementSounds, else the usual sound, if there is any.
    void hear(Ref<SoundEvent> ElementSounds::*which, const std::string& usual = "");

    Ref<Animator> animator_; // or none
    Tween motion_;           // of what is seen

private:
    bool isMelted() const; // into a bonus, which the copy shall not hide
    void onFlown();

    Ref<ElementSounds> sounds_; // or none
    std::string view_;
    const ElementLook* look_ = nullptr;
    Ref<SpriteRenderer> picture_;
    SortingLayer layer_; // of the picture, at rest
    Ref<SpriteRenderer> white_;
};

}
