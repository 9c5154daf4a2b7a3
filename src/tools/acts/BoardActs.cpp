// What a player does on the board of a level, each as soon as it is at rest.
#include "core/acts/Act.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/draw/Camera.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/session/FMInGameCycleController.h"
#include "tools/debug/Obstacles.h"

namespace game {

namespace {

// What the board's acts share: each is held back for as long as whyBoardIsBusy() gives a reason,
// and places are turned into points of the screen here.
class BoardAct : public Act {
public:
    std::string obstacle() const override { return whyBoardIsBusy(); }

protected:
    using Act::Act;

    // Places count from 0 here, but the message counts from 1: a missing place 2,3 is reported as
    // column 3 and row 4. Fractions are cut off before the cell is looked up.
    static Vec2 pointOf(Vec2 place) {
        auto position =
            S::di<FMInGameCycleController>()->grid()->globalGetCellPositionForced(int(place.x), int(place.y));
        if (!position) throw Error(Text::format("the board has no {0},{1}", place.x + 1, place.y + 1));
        Vec3 point = Camera::main()->worldToScreen(position->node()->position());
        return {point.x, point.y};
    }
};

// Presses, moves the finger for so many frames, and lets go after some more. The game feels the end of the way.
class DragAct : public BoardAct {
public:
    // Both ends are worked out before the first press, so a place that the board lacks throws
    // while no finger is down yet.
    void begin() override {
        from_ = start();
        to_ = pointOf(target_);
    }
    // The frame of the last move. The release comes rest_ frames later, in the frame that
    // lasting() names.
    int reaching() const override { return 1 + way_; }
    int lasting() const override { return reaching() + rest_; }
    // Frames count from 1. With a way of 30 and a rest of 20 the finger is pressed in frame 1,
    // moves in frames 2 to 31, is halfway in frame 16 and lets go in frame 51, which is also what
    // lasting() gives. A step that stops before that frame leaves the finger down.
    void step(int frame) override {
        auto& input = Input::simulate();
        int moved = frame - 1;
        if (moved == 0) input.press(from_);
        if (moved > 0 && moved <= way_) input.drag(from_ + (to_ - from_) * (float(moved) / float(way_)));
        if (moved == way_ + rest_) input.release();
    }

protected:
    DragAct(const std::string& name, const std::string& help, int way, int rest)
        : BoardAct(name, help), way_(way), rest_(rest) {}

    virtual Vec2 start() const = 0;

    // Filled through takes(), which each derived act has to call for it, since the base doesn't.
    Vec2 target_; // a place of the board

private:
    int way_, rest_; // in frames
    Vec2 from_, to_; // on the screen
};

// A drag whose way is a single frame: pressed in frame 1, at the target in frame 2 and, with a
// rest of 1, released in frame 3.
class SwapAct : public DragAct {
public:
    SwapAct() : SwapAct("swap", "swaps two blocks", 1) {}
    static void describe(Describe<SwapAct>&);

protected:
    SwapAct(const std::string& name, const std::string& help, int rest) : DragAct(name, help, 1, rest) {
        takes("from", place_);
        takes("to", target_);
    }
    Vec2 start() const override { return pointOf(place_); }

private:
    Vec2 place_;
};

// The same way as a swap, but released in frame 22, which is 20 frames after the move, or a third
// of a second at 60 frames a second.
class PullAct : public SwapAct {
public:
    PullAct() : SwapAct("pull", "swaps two blocks, too, but lets go only after a third of a second", 20) {}
    static void describe(Describe<PullAct>&);
};

// Starts from a button of the screen and not from a cell, so only the target has to be a place of
// the board.
class BringAct : public DragAct {
public:
    BringAct() : DragAct("bring", "pulls a button, such as Hammer, to a place of the board", 30, 20) {
        takes("button", button_);
        takes("to", target_);
    }
    // A busy board is reported before a missing button. start() uses the button without a test, so
    // begin() has to follow an obstacle() that came back empty.
    std::string obstacle() const override {
        std::string reason = BoardAct::obstacle();
        return reason.empty() && !findButton(button_) ? "there is no button " + button_ : reason;
    }
    static void describe(Describe<BringAct>&);

protected:
    Vec2 start() const override { return InputScript::locate(*findButton(button_)->node()); }

private:
    std::string button_;
};

// Touches in frame 1 and again in frame last_. For a plain tap both are the same frame, and the
// single condition makes one touch of them.
class TapAct : public BoardAct {
public:
    TapAct() : TapAct("tap", "touches a place of the board", 1) {}
    void begin() override { point_ = pointOf(place_); }
    int reaching() const override { return last_; }
    void step(int frame) override {
        if (frame == 1 || frame == last_) Input::simulate().tap(point_);
    }
    static void describe(Describe<TapAct>&);

protected:
    TapAct(const std::string& name, const std::string& help, int last) : BoardAct(name, help), last_(last) {
        takes("place", place_);
    }

private:
    int last_; // the frame of the last touch
    Vec2 place_, point_;
};

// With 9 as the last frame the touches fall in frames 1 and 9, eight frames apart.
class FireAct : public TapAct {
public:
    FireAct() : TapAct("fire", "touches a bonus twice", 9) {}
    static void describe(Describe<FireAct>&);
};

// Presses in frame 1 and releases in frame 64, so the finger rests for 63 frames, just over a
// second at 60 frames a second. The release is tied to lasting(), so changing that number moves
// both together.
class HoldAct : public BoardAct {
public:
    HoldAct() : BoardAct("hold", "lets the finger rest on a place of the board for a second") {
        takes("place", place_);
    }
    void begin() override { point_ = pointOf(place_); }
    int lasting() const override { return 64; }
    void step(int frame) override {
        if (frame == 1) Input::simulate().press(point_);
        if (frame == lasting()) Input::simulate().release();
    }
    static void describe(Describe<HoldAct>&);

private:
    Vec2 place_, point_;
};

// Activates the boost directly in begin(), without any touch of the screen. A resource that no
// boost is paid for with ends in an error.
class GiveAct : public BoardAct {
public:
    GiveAct()
        : BoardAct("give", "uses the boost of a resource, such as horn, as if it had been taken along") {
        takes("resource", resource_);
    }
    void begin() override {
        auto boost = S::di<BoostSwitcher>()->boostFor(resource_);
        if (!boost) throw Error("no boost is paid for with " + resource_);
        boost->activate();
    }
    static void describe(Describe<GiveAct>&);

private:
    std::string resource_;
};

DESCRIBE(SwapAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(PullAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(BringAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(TapAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(HoldAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(FireAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(GiveAct) { d.base<Act>().creates<Act>(); }

}

}
