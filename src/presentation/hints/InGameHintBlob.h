// A hint of a level. What it speaks of stands in the light and all else in the dark; its words keep beside that, in every
// window. Until it goes the player can do only what it asks for.
#pragma once

#include "core/i18n/UILocalize.h"
#include "engine/ui/UiRect.h"
#include "level/bubbles/Blob.h"
#include "level/session/FMInGameCycleController.h"
#include "models/ingame/InGameHintNewModel.h"

namespace game {

class InGameHintBlob : public Blob {
public:
    Ref<UiRect> bubble; // grows with its words
    Ref<UILocalize> hintMessageLabel;
    Ref<SceneNode> tail;         // of the bubble; its place is the tip
    Ref<UiRect> answer;          // the button below the words
    bool isSkipTutorial = false; // the player wants no more of them in this level

    // `widgets`: what it is about beside the board.
    virtual void init(const InGameHintNewModel& hint, const Ref<FMInGameCycleController>& session,
                      std::vector<Ref<SceneNode>> widgets);
    const InGameHintNewModel& hint() const { return hint_; }
    // In the units of its node: what stands in the light, and where a hand or an arrow is seen.
    std::vector<Rect> targets() const;
    virtual std::vector<Rect> pointers() const { return {}; }

    void hide() override;

    void onLateFrame() override;
    void onDestroy() override;
    static void describe(Describe<InGameHintBlob>&);

protected:
    virtual void point() {} // anew: things have moved
    bool isHidden() const { return isHidden_ || !session_; }
    const Ref<FMInGameCycleController>& session() const { return session_; }
    const std::vector<Ref<SceneNode>>& widgets() const { return widgets_; }
    Rect areaOf(const Rect& inWorld) const; // in the units of its node
    static Rect inWorld(const Ref<UiRect>& widget);

    std::vector<Lock> locks_; // until it goes

private:
    struct Arrangement { // what it depends on
        std::vector<Rect> targets;
        Rect room;
        std::string text;
        friend bool operator==(const Arrangement&, const Arrangement&) = default;
    };
    void arrange();
    void placeTail(const Rect& sheet);

    Ref<FMInGameCycleController> session_;
    InGameHintNewModel hint_;
    std::vector<Ref<SceneNode>> widgets_;
    Arrangement arranged_;
    bool isHidden_ = false;
};

}
