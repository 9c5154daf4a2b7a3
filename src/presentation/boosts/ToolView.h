// A tool as the player sees it: it floats above the finger, all that it would hit is lit, and it goes back to its button when
// it is let go beside the board. A kind shows what it does to its targets; its tag names the boost that it shows.
#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/boosts/LocalBoost.h"
#include "ui/popups/BackButtonReceiver.h"

namespace game {

class ToolView : public Scriptlet {
public:
    static constexpr const char* toolTag = "tool";

    // Null when nothing shows this boost.
    static Ref<ToolView> create(const Ref<LocalBoost>& boost, const Ref<SceneNode>& button,
                                const Ref<SceneNode>& home);

    void onFrame() override;
    static void describe(Describe<ToolView>&);

protected:
    virtual const char* picture() const = 0; // in resources/ui
    virtual void follow() {}                 // the boost
    virtual Steplet act(CellPositions targets) = 0;

    template<class T> Ref<T> boostAs() const { return boost_.as<T>(); }
    float unit() const; // of its drawing, in the world; a place is 100 of them wide
    void show(const std::string& picture);
    void place(Vec3 at, float degrees = 0, float size = 1);
    void vanish(double seconds);
    const Ref<SceneNode>& tool() const { return tool_; }

private:
    void init(const Ref<LocalBoost>& boost, const Ref<SceneNode>& button);
    void onArmed();
    void onPutAway();
    void onUsed(const CellPositions& targets);
    void onRefused();
    void flyHome();
    void showAim();
    void addCorners();
    void breathe();
    Vec3 besideFinger() const;

    Ref<LocalBoost> boost_;
    Ref<BackButtonReceiver> back_;
    Ref<SceneNode> button_, tool_, aim_, corners_;
    Ref<SpriteRenderer> sprite_;
    std::vector<Ref<SceneNode>> lights_; // below what would be hit
    Lock light_;
    bool isHeld_ = false, isActing_ = false;
};

}
