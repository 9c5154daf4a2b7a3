/*
 * Draws a plain overlay on a running level, two rows of which are buttons. Nothing is kept from
 * one call to the next: level, model and result are looked up anew, and without a current level
 * nothing is drawn. The buttons change nothing by themselves, they hand an act as text to
 * ToolHand.
 */
#include "tools/debug/menu/InGameDebugOutput.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Gui.h"
#include "level/adaptive/search/AdaptiveRefill.h"
#include "level/session/FMInGameCycleController.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(InGameDebugOutput) {
    d.base<BaseDebugTool>();
    d.field("x", &InGameDebugOutput::x);
    d.field("y", &InGameDebugOutput::y);
}

void InGameDebugOutput::onGui() {
    if (!Device::isDevelopment()) return;
    auto level = S::di<FMInGameCycleController>();
    if (!level || !level->currentLvl()) return;
    constexpr float width = 200, height = 24, pitch = 26; // below the plate of an event
    // Rows are 24 high and start 26 apart: with y = 0, row 2 begins at 52.
    auto row = [&](int number) { return Rect(x, y + pitch * float(number), width, height); };
    auto& model = *level->currentLvl();
    Gui::label(row(0), Text::format("title:{0} id:{1} name:{2}", model.title(), model.id, model.name()));
    if (Gui::button(row(1), "remove step")) ToolHand::doActs("moves -1");
    GameResult result = level->currentGameResult();
    // The button stands first in the condition, so it is drawn in either case; only the press is
    // ignored once the level is won or about to be.
    if (Gui::button(row(2), "win") && result != GameResult::preWin && result != GameResult::win)
        ToolHand::doActs("end won");
    if (auto refill = Scenes::find<AdaptiveRefill>())
        Gui::label(row(3), Text::format("gen cycles: {0}", refill->cyclesWithoutPlayer()));
    // The result serves as the index below, so the order must stay that of GameResult.
    static constexpr const char* names[] = {"unknown", "preWin", "win", "preLoss", "loss"};
    double now = Time::now(), last = level->lastActivityTime();
    std::string activity = last > now ? Text::format(" {0:0.0} ", last) : std::string(9, ' ');
    Gui::label({x + width + 5, y, width, height},
               Text::format("{0:0.0} ...{1}... {2} ... {3:0.00}", now, activity, names[int(result)],
                            level->progress()));
}

}
