/*
 * Plays levels of the night sky through its own map, with at most one touch a call. VisitBot asks
 * act() when the island is quiet and learn() while a lesson runs; both can end in actThere() once
 * the map is open. Which road is next stands in the diary, where LevelStarted turns it over, so
 * the alternation lasts from one visit to the next. end() writes down what sum() later tells.
 */
#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "level/Events.h"
#include "level/session/IGameSceneLoader.h"
#include "live/darkmode/DarkMode.h"
#include "live/darkmode/DarkModeController.h"
#include "live/darkmode/DarkModeEventIcon.h"
#include "live/darkmode/DarkModeStartTutorial.h"
#include "tools/runs/weeks/Habit.h"

namespace game {

namespace {

// Plays every second level of the main season in the night sky, and all of them where the main road has ended. Looks at the constellation before,
// too, and follows each arrow that shines.
class SkyHabit : public Habit {
public:
    bool isFavourite() const override { return true; } // maps and photographs bring levels, too

    void begin() override {
        subscribe<LevelStarted>({this, [this](const LevelStarted& level) {
                                     if (level.isMainSeason)
                                         life.diary["isNight"] = !life.diary["isNight"].asBool();
                                 }});
    }

    bool act() override {
        auto sky = D::i<DarkModeController>();
        if (!sky) return false;
        if (auto view = Scenes::find<DarkMode>()) return actThere(*view);
        auto icon = Scenes::find<DarkModeEventIcon>();
        if (!icon || !wantsToPlay()) return false;
        // Twenty ways are allowed in a visit; the twenty-first complains, which ends the visit
        // instead of letting it go in circles.
        if (++ways_ > mostWays) life.complain("the icon of the sky leads nowhere");
        return touch(icon->node());
    }

    void end() override {
        auto sky = D::i<DarkModeController>();
        if (!sky) return;
        life.diary["constellations"] = sky->model().completedConstellationQuantity();
        life.diary["isOpen"] = sky->isReadyToActivate();
    }
    std::string sum() const override {
        // Weeks asks a newly made habit that has been given nothing but its diary, so the values
        // have to come from there.
        bool isOpen = life.diary["isOpen"].asBool();
        int lit = life.diary["constellations"].asInt();
        return isOpen || lit
                   ? Text::format("Sky: {0} constellations lit, {1}", lit, isOpen ? "open" : "closed")
                   : "";
    }

    bool needsBoards() const override { return false; } // its lessons hold the island up
    bool learn() override {
        if (auto lesson = Scenes::find<DarkModeStartTutorial>()) return touch(lesson->icon());
        auto view = Scenes::find<DarkMode>();
        return view && (touch(view->firstStartTutorial->node()) || actThere(*view));
    }

private:
    static constexpr int mostWays = 20; // in a visit

    bool wantsToPlay() const {
        bool isOnlyRoad = !D::i<IGameSceneLoader>()->nextLevel();
        return life.levelsLeft() > 0 && (isOnlyRoad || life.diary["isNight"].asBool());
    }
    bool actThere(const DarkMode& view) {
        // The order matters: a new constellation goes first, then one look back, then a level,
        // then forward, and Back when nothing is left. A step that is chosen but can't be touched
        // returns false rather than trying the next.
        bool isNew = view.nextButtonNotify->isActiveInTree();
        if (isNew) return touch(view.nextConstellationButton->node());
        // The exchange stands last, so the one look back isn't used up while the button can't be
        // used.
        if (view.prevConstellationButton->isUsable() && !std::exchange(hasBrowsed_, true))
            return touch(view.prevConstellationButton->node());
        if (view.icon->node()->isActiveInTree() && wantsToPlay()) return touch(view.icon->node()->at("Play"));
        if (view.nextConstellationButton->isUsable()) return touch(view.nextConstellationButton->node());
        Input::simulate().key(Key::Back);
        return true;
    }
    static bool touch(const Ref<SceneNode>& node) {
        if (!node->isActiveInTree()) return false;
        Input::simulate().tap(node);
        return true;
    }

    int ways_ = 0;
    bool hasBrowsed_ = false;

public:
    static void describe(Describe<SkyHabit>&);
};

DESCRIBE(SkyHabit) { d.base<Habit>().creates<Habit>(); }

}

}
